/*
 * Lets a room's development be written or changed with the same form. `taken` turns a development
 * into form entries, `usePublishForm` keeps content and pictures, and the title lives here in
 * `fields`. The presence of `edited` decides the address, the identifier that is sent and the
 * closing message.
 */
import { reactive, toRef } from 'vue'
import { itemOf } from '@/components/detail'
import { withCuts } from '@/components/form'
import { usePublishForm } from '@/components/publish/form'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import type { WorkRoomDevelopment } from './records'
import { useRoomRequests } from './requests'

/** What the form holds of a development. */
const taken = (development?: WorkRoomDevelopment) => ({
  fields: { title: entitiesToUtf16(development?.DynamicTitle) },
  content: development?.DynamicDesc,
  pictures: development?.FileEntityList,
})

/** Publishes a development in the room, or changes the `edited` one. */
export function useDevelopmentForm(WorkroomGuid?: string, edited?: WorkRoomDevelopment) {
  const win = useWindow()
  const { api, Token, openToken, getWrapped, postJson } = useRoomRequests()
  const fields = reactive(taken(edited).fields)
  // A reference into `fields`, so the page, the checks and the sending share one title.
  const title = toRef(fields, 'title')

  const form = usePublishForm({
    plain: {},
    edited: edited && {
      item: edited,
      taken,
      load: async () =>
        itemOf(
          await getWrapped(api.GET_WORK_ROOM_DEVELOPMENTS_DTAIL_API, { Token: openToken, Guid: edited.Guid }),
        ),
    },
    fields,
    restoredAs: `development_${WorkroomGuid}`,
    pictures: { limit: 9 },
    waiting: '正在提交,请稍等',
    lookIn: '工作动态',
    // The object handed to `withCuts` is built from references: a title cut to 50 characters is
    // written back to `fields`, and cut content to `entered`.
    checks: (entered) =>
      withCuts(
        reactive({ title, content: toRef(entered, 'content') }),
        [
          [!title.value.trim(), '标题不能为空'],
          [!entered.text, '内容不能为空'],
        ],
        [
          ['title', 50, '标题过长，已自动截取至50字'],
          ['content', 1500, '内容过长，已自动截取至1500字'],
        ],
      ),
    // A change names the development, a new one its room. `untouched` is sent as it stands if it
    // is present, even when empty; otherwise the text is encoded.
    send: ({ text, untouched, pictures }) =>
      postJson(edited ? api.POST_WORK_ROOM_UPDATE_API : api.POST_WORK_ROOM_DEVELOPMENTS_API, {
        Token,
        ...(edited ? { DynamicGuid: edited.Guid } : { WorkroomGuid }),
        DynamicTitle: utf16toEntities(title.value.trim()),
        DynamicDesc: untouched ?? utf16toEntities(text),
        FileEntityList: pictures,
      }),
    done() {
      win.toast(edited ? '修改成功!' : '发布成功!')
      win.close()
    },
  })

  return { title, form }
}
