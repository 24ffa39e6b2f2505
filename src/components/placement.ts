/** Where a child window begins under its host's header. */
export const BELOW_HEADER = 'calc(44px + var(--safe-top))'
