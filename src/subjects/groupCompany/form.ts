/*
 * Runs the form that posts a title, a text and up to nine pictures to one fixed news column. The
 * entries live in `useForm`, which is given the draft's key, the checks and the request. The
 * picture picker writes to the same entries, so `submit` sends whatever it holds at that moment.
 * After a success the window closes.
 */
import { toRef } from 'vue'
import { useForm, withCuts } from '@/components/form'
import { useFormPictures } from '@/components/publish/pictures'
import { TAG_USER_CACHE, getPartyMemberInfo } from '@/core/records'
import { useServices } from '@/core/services'
import { textToMarkup, utf16toEntities } from '@/core/texts'
import type { FileEntity } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { _IDENTIFER_TPGJ, _TPGJ_CLASS_ID } from '@/subjects/branchNews/constants'
import { useBranchNewsEndpoints } from '@/subjects/branchNews/endpoints'

/** Publishes an item of the poverty-alleviation column. */
export function usePovertyForm() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SJ_POST_OPEN_API } = useBranchNewsEndpoints()
  const fields = { NewsTitle: '', NewsContent: '', FileEntityList: [] as FileEntity[] }

  const form = useForm({
    fields,
    draftKey: `${TAG_USER_CACHE}TAG_POVERTY_POST_INFO`,
    waiting: '正在提交,请稍等',
    lookIn: '脱贫攻坚栏目',
    // `entries` is declared further down, which works because this runs on submitting, after the
    // setup is complete. Empty fields are listed apart from overlong ones: the former have a
    // message alone, the latter a limit too, 50 for the title and 1500 for the text.
    checks: ({ NewsTitle, NewsContent }) =>
      withCuts(
        entries,
        [
          [!NewsTitle, '标题不能为空'],
          [!NewsContent, '内容不能为空'],
        ],
        [
          ['NewsTitle', 50, '标题过长，已自动截取至50字'],
          ['NewsContent', 1500, '心愿故事过长，已自动截取至1500字'],
        ],
      ),
    send({ NewsTitle, NewsContent, FileEntityList }) {
      // Without a stored member record the three fields are undefined instead of the destructuring
      // throwing.
      const { OrganizID, OrganizCode, PartyMemberID } = getPartyMemberInfo() ?? {}
      // The text is turned into markup before its characters are encoded, whereas the title is
      // only encoded. The first picture also serves as the theme image, with an empty address if
      // there are no pictures.
      return win.request(SJ_POST_OPEN_API, {
        json: {
          Token,
          ClassID: _TPGJ_CLASS_ID,
          Identifer: _IDENTIFER_TPGJ,
          OrganizID,
          OrganizCode,
          PartyMemberID,
          NewsTitle: utf16toEntities(NewsTitle),
          NewsContent: utf16toEntities(textToMarkup(NewsContent)),
          IsPublic: -1,
          FileEntityList,
          ThemeImgUrl: FileEntityList[0]?.RelativeUrl ?? '',
        },
        timeout: 0,
      })
    },
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })
  // The type is written out because `checks` refers to `entries`, which would make inferring it
  // from `form` circular.
  const entries: typeof fields = form.entries

  // `toRef` links the picker to the form's own field; a copy of the list would leave the chosen
  // pictures out of the request.
  const pictures = useFormPictures({ limit: 9 }, toRef(entries, 'FileEntityList'))
  return { entries, pictures, submit: form.submit }
}
