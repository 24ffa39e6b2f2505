import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useServices } from './services'

/** The services' request styles, sent from the page's window. None looks at the reply's state code. */
export function useRequests() {
  const win = useWindow()
  const { COMMON_HEADER_GET, COMMON_HEADER_POST } = useServices()
  return {
    /** The classic services' usual call: fields in the query, JSON wrapped in a callback. */
    getWrapped: <Body>(address: Address<Body>, query: Fields) =>
      win.request(address, { query, wrapped: true }),
    postJson: <Body>(address: Address<Body>, json: unknown) => win.request(address, { json }),
    doGet: <Body>(address: Address<Body>, query: Fields) => win.request(address, { query }),
    doPost: <Body>(address: Address<Body>, form: Fields) => win.request(address, { form }),

    // The micro-services need the common headers. `headers` replaces all of them.
    commonAjaxGet: <Body>(address: Address<Body>, query: Fields, headers?: Fields) =>
      win.request(address, { query, headers: headers || COMMON_HEADER_GET }),
    commonAjaxAsyncPost: <Body>(address: Address<Body>, json: unknown, headers?: Fields) =>
      win.request(address, { json, headers: headers || COMMON_HEADER_POST }),
  }
}
