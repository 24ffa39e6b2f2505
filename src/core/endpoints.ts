import { perWindow } from '@/runtime/window'
import { type Bases, useServices } from './services'

/**
 * A subject's addresses, built once per window from the service bases the window opened with.
 * Call the result in a page's or component's setup: `const { DOCUMENT_API } = useDocumentEndpoints()`.
 */
export const defineEndpoints = <T>(build: (base: Bases) => T) => perWindow(() => build(useServices().bases))
