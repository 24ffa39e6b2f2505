/*
 * Turns the dictionary named by DicType into numbered entries once the token is accepted: 病假,
 * second in its list, gets id 2. An unknown DicType gives an empty list.
 */
import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { allow } from '../frame/rights'

/** The names in each dictionary; their codes count from 1. */
const DICTIONARIES: Record<string, string[]> = {
  shykqjlx: ['事假', '病假', '公出', '其他'],
}

export const routes: Routes = {
  '/gudo/get/dictionary': (call) => {
    allow(call, 'USER_CENTER_TOKEN')
    const names = DICTIONARIES[call.text('DicType')] ?? []
    return many(names.map((name, place) => ({ id: place + 1, pId: 0, name, code: String(place + 1) })))
  },
}
