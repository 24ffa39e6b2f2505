import { ref } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useOwnerEndpoints } from './endpoints'
import type { FaqItem } from './records'

/** The frequent questions; `state` is what to show while there are none. */
export function useQuestions() {
  const { getWrapped } = useRequests()
  const { KIVO_FAQ_API_URL } = useServices().bases
  const { KIVO_FAQ_LIST_API } = useOwnerEndpoints()
  const questions = ref<FaqItem[]>([])
  const state = ref(LOADING)

  async function load() {
    const answer = await getWrapped(KIVO_FAQ_LIST_API, { page: 1, rows: 1000 })
    if (!answer.ok) {
      state.value = failureText()
      return
    }
    const found = succeeded(answer.body) ? (answer.body.DataEntity ?? []) : []
    // The service's editor addresses its pictures from the service's root.
    questions.value = found.map(({ faqTitle, faqContent }) => ({
      faqTitle,
      faqContent: faqContent?.replaceAll('/webeditor', `${KIVO_FAQ_API_URL}webeditor/`),
    }))
    state.value = found.length ? '' : NO_DATAS
  }
  void load()

  return { questions, state }
}
