declare module '@/runtime/events' {
  interface Events {
    /** The older notice of a meeting loads again, and knows from then on whether its reader has signed in. */
    refreshMeeting: { signIn?: number }
    /** The older sign-in code of a meeting no longer offers to sign in. */
    changeButton: { signIn: number }
  }
}

export const OR_CODE = 'ORcode'
