import { computed } from 'vue'
import { listed } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { delHtmlTag, useBranchRecord } from './branchRecord'
import { onBack, updateOrgInfo } from './events'
import { MEMBER_LIST, renewOwnRecord } from './windows'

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

  let changed = false
  win.on(updateOrgInfo, ({ newBranchEntity }) => {
    changed = true
    branch.value = newBranchEntity ?? branch.value
  })
  win.on('refreshData', () => {
    changed = true
    void renewOwnRecord(win, { wrapped: false })
  })
  win.on(onBack, win.leave)
  win.whenClosed(() => {
    if (!changed) return
    win.fire(MEMBER_LIST, 'refreshData')
    void renewOwnRecord(win, { wrapped: false })
  })

  return { branch, state, groups }
}
