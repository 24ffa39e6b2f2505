import { ref, toRef } from 'vue'
import { usePublishForm } from '@/components/publish/form'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { DEVELOPMENT_LIST } from './events'
import type { WorkRoomDevelopment } from './records'
import { useRoomRequests } from './requests'

/** Publishes a development in the room, or changes the `edited` one. */
export function useDevelopmentForm(WorkroomGuid?: string, edited?: WorkRoomDevelopment) {
  const win = useWindow()
  const { api, Token, postJson } = useRoomRequests()
  const title = ref(entitiesToUtf16(edited?.DynamicTitle))

  const form = usePublishForm({
    plain: {},
    item: edited && {
      Guid: edited.Guid,
      content: entitiesToUtf16(edited.DynamicDesc),
      pictures: edited.FileEntityList,
    },
    pictures: { limit: 9 },
    waiting: '正在提交,请稍等',
    lookIn: '工作动态',
    checks: ({ text }) => [
      [!title.value, '标题不能为空'],
      [!text, '内容不能为空'],
    ],
    send: ({ text, pictures }) =>
      postJson(edited ? api.POST_WORK_ROOM_UPDATE_API : api.POST_WORK_ROOM_DEVELOPMENTS_API, {
        Token,
        ...(edited ? { DynamicGuid: edited.Guid } : { WorkroomGuid }),
        DynamicTitle: utf16toEntities(title.value),
        DynamicDesc: utf16toEntities(text),
        FileEntityList: pictures,
      }),
    done() {
      win.toast(edited ? '修改成功!' : '发布成功!')
      if (edited) win.fire('room_developments_detail', 'refreshData')
      win.close()
    },
  })
  win.whenClosed(() => win.fire(DEVELOPMENT_LIST, 'refreshData'))

  const texts = [
    { name: '标题', text: title, most: 50 },
    { name: '内容', text: toRef(form, 'content'), most: 1500 },
  ]

  /** A text that is too long is cut and shown first; the next tap sends it. */
  function publish() {
    for (const { text } of texts) text.value = text.value.trim()
    const long =
      texts.every(({ text }) => text.value) && texts.find(({ text, most }) => text.value.length > most)
    if (!long) return form.submitData()
    // Not through the middle of an emoji.
    long.text.value = long.text.value.slice(0, long.most).replace(/[\uD800-\uDBFF]$/, '')
    win.toast(`${long.name}过长，已自动截取至${long.most}字`)
  }

  return { title, form, publish }
}
