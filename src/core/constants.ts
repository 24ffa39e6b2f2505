/** The app's site at its own back end; in a user's record it tells a visitor apart. */
export const KIVO_SITE_ID = '10764'
