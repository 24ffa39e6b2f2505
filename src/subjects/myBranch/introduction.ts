/*
 * Edits the introduction text and pictures of a branch whose stored record may change meanwhile.
 * Loaded records enter the form through `edited`; a submit calls its `catchUp` first and then
 * posts text and files together. Files that aren't images are offered as `attachments` and go back
 * with the request, since it carries the whole file list.
 */
import { computed, reactive, ref, toRef, watch } from 'vue'
import { useAction } from '@/components/action'
import { useAttachments } from '@/components/article/attachments'
import { catchingUp } from '@/components/catchUp'
import { useFormPictures } from '@/components/publish/pictures'
import { useUnsaved } from '@/components/unsaved'
import { isImg } from '@/core/checks'
import { listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { FileEntity } from '@/core/uploads'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { BranchEntity } from '@/subjects/members/records'
import { delHtmlTag, useBranchSetter } from './branchRecord'
import { SETTING } from './constants'

const isAttachment = ({ FileUrl }: FileEntity) => !isImg(FileUrl ?? '')
const isIn = (files: FileEntity[], { FileUrl }: FileEntity) => files.some((file) => file.FileUrl === FileUrl)

/** Changes the branch's introduction and its pictures. */
export function useIntroductionForm() {
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SET_ORG_NEWSDESC_API } = useMemberEndpoints()
  const { branch, state, load, saved } = useBranchSetter()
  const openFile = useAttachments()

  const content = ref('')
  const pictures = useFormPictures()
  // The service's whole list, images included, which `entered` filters against the form. With
  // a.jpg, b.pdf and c.jpg stored, c.jpg removed and d.jpg added, it yields a.jpg, b.pdf, d.jpg.
  const stored = ref<FileEntity[]>([])
  const attachments = computed(() => stored.value.filter(isAttachment))

  const edited = catchingUp(reactive({ content, stored, pictures: toRef(pictures, 'list') }), {
    load,
    taken({ NewsContent, FileEntityList }: BranchEntity) {
      const files = listed(FileEntityList)
      const pictures = files.filter((file) => !isAttachment(file))
      return { content: String(NewsContent ?? ''), stored: files, pictures }
    },
  })

  /** Stored files that are kept stay in their order; new pictures follow. */
  const entered = () => ({
    NewsContent: content.value,
    FileEntityList: [
      ...stored.value.filter((file) => isAttachment(file) || isIn(pictures.list, file)),
      ...pictures.list.filter((picture) => !isIn(stored.value, picture)),
    ],
  })

  const markSaved = useUnsaved(() => [entered(), edited.begun])
  // The form is marked after `follow` has filled it, so that a load alone doesn't count as an
  // unsaved change.
  watch(branch, (record) => {
    if (record) edited.follow(record)
    markSaved()
  })

  const submitData = useAction({
    checks: () => [[!delHtmlTag(content.value), '请填写信息后再提交']],
    waiting: SETTING,
    // The request is returned as a function, so `entered()` reads the form when that function
    // runs, after the catch-up. Called any earlier, it would miss what the catch-up brought in.
    async prepare() {
      const { OrgCode, NewsTitle } = (await edited.catchUp()) ?? branch.value!
      return () => postJson(SET_ORG_NEWSDESC_API, { Token, OrgCode, NewsTitle, ...entered() })
    },
    done: () => saved(entered(), '修改成功'),
  })

  return { branch, state, openFile, content, pictures, attachments, submitData }
}
