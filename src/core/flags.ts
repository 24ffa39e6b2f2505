/** Whether a service has set a flag: 1, "1" or true. One that it never set is absent, and isn't set. */
export const isSet = (flag?: number | string | boolean) => Number(flag) === 1
