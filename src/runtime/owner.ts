/** Whoever uses a facility: what it holds (addresses, streams, sound, downloads) ends with it. A window is one. */
export interface Owner {
  whenClosed(end: () => void): void
}
