/*
 * Turns the branch record into grouped rows and keeps them current while other pages change
 * settings. `groups` is computed from `branch`, so an `updateOrgInfo` event, which replaces the
 * record, renews the rows without another load. The page leaves once the user's own member is no
 * longer an administrator.
 */
import { computed, watch } from 'vue'
import { listed } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { useOwnMember } from '@/subjects/account/ownMember'
import { delHtmlTag, useBranchRecord } from './branchRecord'
import { updateOrgInfo } from './events'
import { isAdministrator } from './memberList'

/**
 * Three rows share the page `selector_party_member`; `openerId` tells them apart. The branch's
 * name and phone number have no `page`.
 */
type Row = [label: string, value?: string, page?: string, openerId?: string]

/** The branch's settings as rows, each leading to the page that changes it. */
export function useHub() {
  const win = useWindow()
  const { branch, state } = useBranchRecord({ strict: true })

  const groups = computed((): Row[][] => {
    const record = branch.value
    if (!record) return []
    const admins = listed(record.AdminList)
    return [
      [
        ['支部名称', record.OrgName],
        ['支部简称', record.OrgShortName, 'selector_party_details'],
      ],
      [
        ['支部书记', record.Secretary, 'selector_party_member', 'secretary_name'],
        ['支部管理员', admins.map((one) => one.OrganizAdmin).join('、'), 'selector_admin_party_member'],
        ['党费归集员', record.Tollkeeper, 'selector_party_member', 'summarize_name'],
      ],
      [
        ['联系人', record.Contacts, 'selector_party_member', 'linkman_name'],
        ['联系电话', record.ContactsNumber],
      ],
      [
        ['组织类别', record.OrganizTypeName, 'select_orgType_page'],
        ['支部简介', delHtmlTag(record.NewsContent), 'selector_party_introduction'],
      ],
    ]
  })

  // An event without a record keeps the present one: `useBranchSetter` sends `undefined` if its
  // own branch hasn't loaded.
  win.on(updateOrgInfo, ({ newBranchEntity }) => (branch.value = newBranchEntity ?? branch.value))
  // Whoever has handed on the right to administer the branch, or was relieved of it.
  watch(useOwnMember(), (member) => isAdministrator(member) || win.leave())

  return { branch, state, groups }
}
