/*
 * Builds the table of service addresses, each made from the base of the call. One route hands the
 * common table to a caller with the right token, while ownAddresses derives a shorter one with a
 * few different values, which signInReply puts into the user record.
 */
import { one } from '../frame/replies'
import { Refusal, type Call, type Routes } from '../frame/call'
import { settings } from '../frame/settings'
import { guid } from '../seed/identifiers'

/** The addresses every client gets. */
const serviceList = ({ base }: Call) => ({
  Id: 20,
  Guid: guid('client system'),
  RegionID: settings.PROVINCE_REGION_ID,
  rutzunifiedurl: `${base}/platform`,
  rutzmgrurl: `${base}/platform`,
  rutzapiurl: `${base}/platform`,
  rutzdirurl: `${base}/platform`,
  gudourl: `${base}/party-branch`,
  gudomgrurl: `${base}/files`,
  gudoapiurl: `${base}/party-branch`,
  morugudomgrurl: `${base}/files`,
  morugudoapiurl: `${base}/documents`,
  wlkturl: `${base}/classroom`,
  appapiurl: `${base}/aggregation`,
  jhpturl: `${base}/rural`,
  updateurl: `${base}/app-web`,
  moruurl: `${base}/mobile-site`,
  moruapiurl: `${base}/news-site`,
  newgudoapiurl: `${base}/training`,
  spareurl: `${base}/scan`,
})

/** The addresses in a user's own record. They lead to the same data, but differ so that a test sees which were used. */
export function ownAddresses(call: Call) {
  // Names eight addresses only to leave them out; entry holds the rest.
  const { wlkturl, appapiurl, jhpturl, updateurl, moruurl, moruapiurl, newgudoapiurl, spareurl, ...entry } =
    serviceList(call)
  // The spread has to come first, because the three keys after it replace its values:
  // morugudoapiurl changes from /documents to /documents-own.
  return {
    ...entry,
    RegionID: settings.PROFILE_REGION_ID,
    gudoapiurl: `${call.base}/party-branch-own`,
    morugudoapiurl: `${call.base}/documents-own`,
  }
}

export const routes: Routes = {
  '/moru/v1/get/system/list': (call) => {
    if (call.text('Token') !== settings.tokens.USER_CENTER_TOKEN) throw new Refusal('令牌无效', 401)
    return one(serviceList(call))
  },
}
