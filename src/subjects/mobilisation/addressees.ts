/*
 * Lets the user pick who receives a message and opens the sending page for that choice. A branch
 * administrator's organisations load at once, and a tap on one fetches its members before the page
 * opens. A clerk taps an address book instead, which `openBook` leaves in `cache`;
 * `useContactGroups` reads it there once, when it is set up, so the book has to be stored before
 * that.
 */
import { computed, ref } from 'vue'
import { passes, useAction } from '@/components/action'
import { deniedText } from '@/components/denial'
import { usePagedList } from '@/components/pagedList'
import { LOADING, REFUSED, reasonOf } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { CLERK_ROLE, getPartyRoleId, getRUTZRole } from '@/core/roles'
import { useServices } from '@/core/services'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { Organisation } from '@/subjects/members/records'
import { useMobilisationEndpoints } from './endpoints'
import type { ContactGroup } from './records'

const BRANCH_ADMINISTRATOR = 3
const MOST_RECIPIENTS = 100
const STORAGE_TAG_CONTACTTYPE = 'CONTACT_DATATYPE'

/**
 * The position in the list becomes the code sent to the service, "0" to "2", so reordering the
 * names would change which book is asked for.
 */
const ADDRESS_BOOKS = ['公共通讯录', '共享通讯录', '私有通讯录'].map((DataTypeName, type) => ({
  DataType: String(type),
  DataTypeName,
}))
type AddressBook = (typeof ADDRESS_BOOKS)[number]

/** Administrators write to their organisations, clerks to the groups of the address books. */
export function useAddressees() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { ORGCODE_API, MEMBER_API } = useMemberEndpoints()
  const organisations = ref<Organisation[]>([])
  const loading = ref(false)

  async function load() {
    loading.value = true
    const answer = await getWrapped(ORGCODE_API, {
      Token,
      TypeID: 0,
    })
    loading.value = false
    // A reply that arrives but reports a refusal ends in the toast too. Organisations loaded
    // earlier then stay in the list.
    if (answer.ok && succeeded(answer.body)) organisations.value = rowsOf(answer.body)
    else win.toast(reasonOf(answer))
  }
  const administers = getPartyRoleId() === BRANCH_ADMINISTRATOR
  if (administers) void load()
  // Speaks for the organisations only: a clerk who isn't an administrator gets the denial text
  // here and still has `books`.
  const state = computed(() => (loading.value ? LOADING : administers ? '' : deniedText()))

  const { run: openOrganisation } = useAction({
    waiting: '',
    readsOnly: true,
    // Asks for one more than the limit, to see whether there are too many.
    send: ({ OrganizCode }: Organisation) =>
      getWrapped(MEMBER_API, {
        Token,
        TypeID: 0,
        OrganizCode,
        PageSize: MOST_RECIPIENTS + 1,
        PageIndex: 1,
        KeyWord: '',
      }),
    done(reply, { OrganizCode, OrganizID }) {
      const messageList = rowsOf(reply).map(({ PartyMemberID, Mobile }) => ({ PartyMemberID, Mobile }))
      // At most 101 rows can arrive: 100 pass, while 101 stand for any larger number and stop the
      // sending.
      const fits = passes(win, [
        [!messageList.length, '暂无党员'],
        [messageList.length > MOST_RECIPIENTS, '支部人数过超过100人，请到网上党支部进行发送'],
      ])
      if (fits) win.open('party/dxdy_send', { OrganizCode, OrganizID, messageList })
    },
  })

  function openBook(book: AddressBook) {
    // Must come before the page opens, since the groups are looked up by the stored `DataType`.
    cache.set(STORAGE_TAG_CONTACTTYPE, book)
    win.open('party/contact_list', book)
  }

  const books = getRUTZRole() === CLERK_ROLE ? ADDRESS_BOOKS : []
  return { organisations, books, state, loading, load, openOrganisation, openBook }
}

/** The groups of the address book that was tapped last. */
export function useContactGroups() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { ORG_ZHFW_API } = useMobilisationEndpoints()
  // -1 matches none of the books and is sent when no book has been stored.
  const DataType = cache.get<AddressBook>(STORAGE_TAG_CONTACTTYPE)?.DataType ?? -1

  // A missing answer is handed on as it is. A refusal does arrive as an answer, so it is turned
  // into a failure here, with the service's own text where it gives one.
  const list = usePagedList(async (PageIndex) => {
    const answer = await getWrapped(ORG_ZHFW_API, { Token, DataType, PageSize: 12, PageIndex })
    if (!answer.ok) return answer
    if (succeeded(answer.body)) return { rows: rowsOf(answer.body) }
    const toast = answer.body.StateInfo || REFUSED
    return { ok: false, toast, placeholder: `${toast}，下拉重试` }
  })

  function open({ GroupID, PeopleCount }: ContactGroup) {
    // The count may be text, and "0" alone would pass as true; `Number` makes it 0, so an empty
    // group gets the toast.
    if (PeopleCount && Number(PeopleCount))
      win.open('party/dxdy_send', { GroupID, PeopleCount, fromTag: 'zhfw' })
    else win.toast('该组下无成员!')
  }

  return { list, open }
}
