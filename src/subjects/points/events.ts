declare module '@/runtime/events' {
  interface Events {
    /** The signed-in member has earned points. */
    getUserTotalIntegral: void
  }
}

export const OWN_POINTS = 'owner/vanguard_party/vanguard_party_index'
