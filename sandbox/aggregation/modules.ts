/*
 * Lists five modules with the same privilege value, after `allow` has been called for the token.
 */
import type { Routes } from '../frame/call'
import { mic } from '../frame/replies'
import { allow } from '../frame/rights'

const SHOWN = '0'

export const routes: Routes = {
  '/v5/app/get/module/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    return mic(['1', '5', '6', '7', '8'].map((ModuleId) => ({ ModuleId, ModulePrivileges: SHOWN })))
  },
}
