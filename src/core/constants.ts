/** The number under which the app's own back end knows the app. Only a visitor's record holds it. */
export const KIVO_SITE_ID = '10764'
