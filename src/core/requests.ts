import type { Address } from '@/runtime/address'
import type { Fields, RequestOptions } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useServices } from './services'

/**
 * The services' request styles, sent from the page's window. None looks at the reply's state code.
 *
 * What a poor network loses is asked for once more, unless the window is sending. With `again: true` always: for what
 * only reads, also in the midst of a send. With `again: false` never: for a page that begins a test as it loads.
 */
export function useRequests(rules: Pick<RequestOptions, 'again'> = {}) {
  const win = useWindow()
  const { COMMON_HEADER_GET, COMMON_HEADER_POST } = useServices()
  return {
    /** The classic services' usual call: fields in the query, JSON wrapped in a callback. */
    getWrapped: <Body>(address: Address<Body>, query: Fields) =>
      win.request(address, { query, wrapped: true, ...rules }),
    postJson: <Body>(address: Address<Body>, json: unknown) => win.request(address, { json, ...rules }),
    doGet: <Body>(address: Address<Body>, query: Fields) => win.request(address, { query, ...rules }),
    doPost: <Body>(address: Address<Body>, form: Fields) => win.request(address, { form, ...rules }),

    // The micro-services need the common headers. `headers` replaces all of them.
    commonAjaxGet: <Body>(address: Address<Body>, query: Fields, headers?: Fields) =>
      win.request(address, { query, headers: headers || COMMON_HEADER_GET, ...rules }),
    commonAjaxAsyncPost: <Body>(address: Address<Body>, json: unknown, headers?: Fields) =>
      win.request(address, { json, headers: headers || COMMON_HEADER_POST, ...rules }),
  }
}
