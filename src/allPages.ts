/*
 * Maps the path of each Vue file below `pages` to a function that imports it on demand.
 */
import type { PageModule } from './runtime/pages'

export default import.meta.glob<PageModule>('./pages/**/*.vue')
