/*
 * Backs one form that serves two cases: a user applying to join a room, and an existing member's
 * entry being edited or decided on. The `member` argument picks the case: it sets the prefilled
 * texts, the need for a picture, the address posted to and whether a draft is restored. Saving and
 * deciding both end in `finish`, which shows a toast and closes the window.
 */
import { ref, toRefs } from 'vue'
import { useAction } from '@/components/action'
import { useForm } from '@/components/form'
import { useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { getUserEntity } from '@/core/records'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import type { FileEntity } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import type { WorkRoomMember } from './records'
import { useRoomRequests } from './requests'

export const APPLY = 0
export const REVIEW = 1
export const EDIT = 2

/** The entry of a `member`; without one, the user's application to join the room. */
export function useMemberForm(WorkroomGuid?: string, member?: WorkRoomMember) {
  const win = useWindow()
  const { api, Token, getWrapped, postJson } = useRoomRequests()
  const credential = ref<FileEntity>()

  function finish(text: string) {
    win.toast(text)
    win.close()
  }

  const { entries, submit } = useForm({
    fields: {
      UserName: entitiesToUtf16(member ? member.UserName : getUserEntity()?.EntityT.TrueName),
      Duties: entitiesToUtf16(member?.Duties),
    },
    // Only an application must bring a picture; with a `member` the third check passes without a
    // new one.
    checks: ({ UserName, Duties }) => [
      [!UserName, '请填写姓名信息'],
      [!Duties, '请填写职务信息'],
      [!member && !credential.value, '请上传您的党代表证扫描件'],
    ],
    waiting: '正在提交,请稍等',
    // The member's own room goes before the `WorkroomGuid` argument, and an application has an
    // empty `Guid`.
    send: ({ UserName, Duties }) =>
      postJson(member ? api.UPDATE_WORK_ROOM_MEMBER_API : api.ADD_WORK_ROOM_MEMBER_API, {
        Token,
        Guid: member?.Guid ?? '',
        WorkroomGuid: member?.WorkroomGuid ?? WorkroomGuid,
        UserName: utf16toEntities(UserName),
        Duties: utf16toEntities(Duties),
        Dredentials: utf16toEntities(credential.value?.RelativeUrl ?? ''),
      }),
    done: () => finish('保存成功!'),
  })
  // `credential` lives outside `entries`, so both calls name it. The draft's key contains the
  // room, which keeps applications to two rooms apart.
  useUnsaved(() => credential.value)
  useRestored(member ? undefined : `room_entry_${WorkroomGuid}`, { ...toRefs(entries), credential })

  /** 1 takes the member in; 0 refuses or removes them. */
  const { run: decide } = useAction({
    waiting: '',
    send: (State: 0 | 1) => getWrapped(api.CHECK_WORK_ROOM_MEMBER_API, { Token, Guid: member?.Guid, State }),
    done: () => finish('处理成功'),
  })

  return { entries, credential, submit, decide }
}
