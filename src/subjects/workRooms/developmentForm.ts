import { reactive, ref, toRef } from 'vue'
import { withCuts } from '@/components/form'
import { usePublishForm } from '@/components/publish/form'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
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
      content: edited.DynamicDesc,
      pictures: edited.FileEntityList,
    },
    fields: () => title.value,
    pictures: { limit: 9 },
    waiting: '正在提交,请稍等',
    lookIn: '工作动态',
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
