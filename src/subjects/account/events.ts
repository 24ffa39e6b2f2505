declare module '@/runtime/events' {
  interface Events {
    /** The sign-in screen closes. */
    closePage: void
  }
}
