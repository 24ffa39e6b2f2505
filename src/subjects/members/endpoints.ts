/*
 * Pairs the addresses of the member service with the types of their replies, so that a call made
 * with an entry gets its answer typed. In `StateReply` the first parameter types the single record
 * that `entityOf` takes out, the second the rows that `rowsOf` takes out; a bare `StateReply`
 * describes neither. Pages and helpers call `useMemberEndpoints` and hand an entry to their
 * request function, which adds the token and the other fields.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { PartyMemberInfo } from '@/core/records'
import type { StateReply } from '@/core/replies'
import type {
  BranchEntity,
  BranchMemberItem,
  ClassEntry,
  FloatingMember,
  MemberEntity,
  Organisation,
  OrganizationType,
  PhoneCheck,
} from './records'

/** The path of the signed-in member's record. It is also used with the `gudoapiurl` from the user's own record. */
export const PARTY_MEMBER = '/moru/v1/get/login/partymeber/memberguid?format=json'

/**
 * Both bases come in as arguments, so no host is written here. The two phone checks go to
 * `BASE_COMMON_URL` and the other entries to `GUDO_API_URL`; an entry moved to the wrong base
 * would ask a different service for its path.
 */
export const useMemberEndpoints = defineEndpoints(({ GUDO_API_URL, BASE_COMMON_URL }) => {
  // Built ahead of the returned object because two of its keys share it: `useBranchMembers` asks
  // through `PARTYMEBER_LIST_API`, `useAddressees` through `MEMBER_API`. A change to this path or
  // row type reaches both.
  const PARTYMEBER_LIST_API = at<StateReply<unknown, BranchMemberItem>>(
    GUDO_API_URL,
    '/moru/v1/get/partymeber/list?format=json',
  )
  // Paths have to match the service letter for letter, so spellings such as `partymeber` and
  // `edite` must stay. The verb inside a path is not the HTTP method: `PARTY_MEMBER` contains
  // "get", yet `useOwnRecordChange` posts JSON to it. Nearly all paths carry `format=json`
  // themselves; `MODIFY_USER_INFO_URL` doesn't, and its caller sends `format` among the fields
  // instead.
  return {
    // Members
    MEMBER_INFO_API: at<StateReply<PartyMemberInfo>>(GUDO_API_URL, PARTY_MEMBER),
    PARTYMEBER_LIST_API,
    MEMBER_API: PARTYMEBER_LIST_API,
    GET_PARTYMEBER_API: at<StateReply<MemberEntity>>(
      GUDO_API_URL,
      '/moru/v1/get/partymeber/memberguid?format=json',
    ),
    ADD_PARTYMEMBER_API_V2: at<StateReply>(GUDO_API_URL, '/moru/v2/put/addto/partymember?format=json'),
    MODIFY_PARTYMEMBER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/put/partymember?format=json'),
    MODIFY_PARTYMEMBER_MOBILE_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/partymember/modify/mobilephone?format=json',
    ),
    MODIFY_USER_INFO_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/put/modify/login/partymember/infor'),
    DELETE_PARTYMEBER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/partymember/infor/guid?format=json'),
    VERIFY_MOBILE_API: at<StateReply<PhoneCheck>>(
      BASE_COMMON_URL,
      '/moru/v1/post/user/verifymobile?format=json',
    ),
    GET_VERIFY_MOBILE_API: at<StateReply & { ValidateToken?: string }>(
      BASE_COMMON_URL,
      '/moru/v1/get/mobile/verify?format=json',
    ),

    // Floating members
    MOVE_PARTYNER_LIST: at<StateReply<unknown, FloatingMember>>(
      GUDO_API_URL,
      '/moru/v1/get/partyfloatingmember/list?format=json',
    ),
    PARTY_FLOATING_MEMBER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partyfloatingmember?format=json'),
    PARTY_BRANCH_MOVE_DELETE: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/partyfloatingmember?format=json'),

    // What a member form chooses from
    GET_POSITION_API: at<StateReply<unknown, { ID: number; Name: string }>>(
      GUDO_API_URL,
      '/moru/v1/get/position/list?format=json',
    ),
    GET_DIGITAL_DICTIONARY_API: at<StateReply<unknown, ClassEntry>>(
      GUDO_API_URL,
      '/moru/v1/get/type/dictionary/list',
    ),
    GET_POLITICAL_STATUS: at<StateReply<unknown, { ID: number; Name: string }>>(
      GUDO_API_URL,
      '/moru/v1/get/politicalstatus/list?format=json',
    ),
    GET_REASONLIST_API: at<StateReply<unknown, ClassEntry>>(
      GUDO_API_URL,
      '/moru/gudo/older/get/depletion/of/numbers/reason/list/v1?format=json',
    ),

    // The branch's officers
    CHECK_PARTY_MANAGER_INFO: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/get/verification/login/partymeber/organiz/manager/secretary?format=json',
    ),
    SET_ADMINISTRATOR_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/organiz/manage?format=json'),
    SET_ORG_SECRETARY_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/organiz/news/secretary/edite?format=json',
    ),
    SET_ORG_CONTACTSOR_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/organiz/news/contactsortype/edite?format=json',
    ),
    SET_CASHIER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/put/membership/dues/collection?format=json'),
    SET_CASHIER_NEW_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/membership/dues/collection/edite?format=json',
    ),

    // The branch itself
    ORGCODE_API: at<StateReply<unknown, Organisation>>(GUDO_API_URL, '/moru/v1/get/organiz/list?format=json'),
    PARTYMEBER_ORGANIZE_TYPE_URL: at<StateReply<unknown, OrganizationType>>(
      GUDO_API_URL,
      '/moru/v1/get/organiz/typecode/list?format=json',
    ),
    SET_SHORT_ORG_NAME_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/organiz/news/shortname/edite?format=json',
    ),
    SET_ORG_NEWSDESC_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/organiz/news/newsdesc/edite?format=json',
    ),
    PARTY_BRANCH_GET: at<StateReply<BranchEntity>>(GUDO_API_URL, '/moru/v1/get/organiz/news/id?format=json'),
  }
})
