const FATAL = /^(setup function|render function)$|#runtime-[01]$/

/** Whether an error came while a component was built or drawn: it then can't be used. After a failed tap it still can. */
export const isFatal = (info: string) => FATAL.test(info)
