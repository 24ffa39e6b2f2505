/** Whoever uses a sound, a camera, a download or a file's address, such as a window. These end when it closes. */
export interface Owner {
  whenClosed(end: () => void): void
}
