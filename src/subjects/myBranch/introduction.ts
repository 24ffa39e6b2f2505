import { computed, ref, watch } from 'vue'
import { useAction } from '@/components/action'
import { useAttachments } from '@/components/article/attachments'
import { useFormPictures } from '@/components/publish/pictures'
import { useUnsaved } from '@/components/unsaved'
import { isImg } from '@/core/checks'
import { listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { delHtmlTag, useBranchSetter } from './branchRecord'
import { SETTING } from './constants'

/** Changes the branch's introduction and its pictures. */
export function useIntroductionForm() {
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SET_ORG_NEWSDESC_API } = useMemberEndpoints()
  const { branch, state, saved } = useBranchSetter()
  const openFile = useAttachments()

  const content = ref('')
  const pictures = useFormPictures()
  const stored = computed(() => listed(branch.value?.FileEntityList))
  const attachments = computed(() => stored.value.filter(({ FileUrl }) => !isImg(FileUrl ?? '')))

  /** Stored files that are kept stay in their order; new pictures follow. */
  const entered = () => ({
    NewsContent: content.value,
    FileEntityList: [
      ...stored.value.filter((file) => attachments.value.includes(file) || pictures.list.includes(file)),
      ...pictures.list.filter((picture) => !stored.value.includes(picture)),
    ],
  })

  const markSaved = useUnsaved(entered)
  watch(branch, (record) => {
    content.value = String(record?.NewsContent ?? '')
    pictures.list = stored.value.filter((file) => !attachments.value.includes(file))
    markSaved()
  })

  const submitData = useAction({
    checks: ({ NewsContent }) => [[!delHtmlTag(NewsContent), '请填写信息后再提交']],
    waiting: SETTING,
    send: (changes: ReturnType<typeof entered>) =>
      postJson(SET_ORG_NEWSDESC_API, {
        Token,
        OrgCode: branch.value?.OrgCode,
        NewsTitle: branch.value?.NewsTitle,
        ...changes,
      }),
    done: (_, changes) => saved(changes, '修改成功'),
  })

  return { branch, state, openFile, content, pictures, attachments, entered, submitData }
}
