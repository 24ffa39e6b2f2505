import { perWindow } from '@/runtime/window'
import { type Bases, useServices } from './services'

/** A subject's addresses, computed once per window: `const { DOCUMENT_API } = useDocumentEndpoints()`. */
export const defineEndpoints = <T>(build: (base: Bases) => T) => perWindow(() => build(useServices().bases))
