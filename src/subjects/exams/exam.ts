/*
 * Carries a test from loading its questions to handing in the answers. The stored attempt is read
 * first; once the paper arrives it is fitted to the questions, and the clock and the saving start.
 * From then on each change to the shared `attempt`, including each second, is written to the
 * store. Handing in stops both and then clears the store.
 */
import { computed, reactive, watch } from 'vue'
import { useAction } from '@/components/action'
import { useDetail } from '@/components/detail'
import { failureIn } from '@/components/failure'
import { getUserEntity } from '@/core/records'
import { entityOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { attemptStore } from './attemptStore'
import { FORMAL, QUESTION_TITLE } from './constants'
import { useExamEndpoints } from './endpoints'
import { answerEntries, countAnswered, stillValid } from './rules'

/** Runs a test: loads its questions, stores the attempt on the phone, counts the seconds and hands the answers in. */
export function useExam(ExamGuid: string, IsTest: number) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped, postJson } = useRequests({ again: false })
  const { WCS_TESTLIST_URL, WCS_ANSWER_URL } = useExamEndpoints()
  const store = attemptStore(IsTest === FORMAL, `${getUserEntity()?.EntityT.Guid}_${ExamGuid}`)
  const attempt = reactive(store.load())
  let stop = () => {}

  // Each load is another attempt, perhaps with other questions.
  const { item: paper, state } = useDetail(
    async () => {
      const answer = await getWrapped(WCS_TESTLIST_URL, { Token, ExamGuid, IsTest })
      if (!answer.ok) return answer
      const item = entityOf(answer.body)
      if (Array.isArray(item?.QuestionList) && item.QuestionList.length) return { item }
      // A paper without questions is told as empty, whether the service reports success or '无内容';
      // other refusals keep their own failure.
      const isEmpty = succeeded(answer.body) || answer.body.StateInfo === '无内容'
      return (!isEmpty && failureIn(answer)) || { ok: false, placeholder: '无内容，请稍后重试!' }
    },
    { stays: true },
  )
  const questions = computed(() => paper.value?.QuestionList ?? [])
  const answers = computed(() => answerEntries(attempt.ticks, questions.value))
  const attemptGuid = () => questions.value[0]?.UserExamGuid

  function begin() {
    attempt.ticks = stillValid(attempt.ticks, questions.value)
    // A stored place may lie beyond a shorter paper: index 12 with 10 questions becomes 9.
    attempt.position = Math.min(attempt.position, questions.value.length - 1)
    const stopClock = win.every(1000, () => attempt.seconds++)
    // This starts after the two corrections above, so they are not saved by themselves; the first
    // tick of the clock stores them.
    const stopKeeping = watch(attempt, () => store.save(attempt, answers.value), { flush: 'sync' })
    stop = () => {
      stopClock()
      stopKeeping()
    }
  }
  // `once` keeps a later load from starting a second clock.
  watch(paper, begin, { once: true, flush: 'sync' })

  const handInPaper = useAction({
    confirm: () => [
      countAnswered(attempt.ticks) < questions.value.length ? '还有试题未完成，是否交卷?' : '是否现在交卷?',
      QUESTION_TITLE,
    ],
    waiting: '正在提交中...',
    lookIn: '测试记录',
    send: (UseTime: number) =>
      postJson(WCS_ANSWER_URL, {
        Token,
        ExamGuid,
        UseTime,
        IsTest,
        MyExamList: answers.value,
        UserExamGuid: attemptGuid(),
      }),
    successInfo: '成功',
    done() {
      // The clock must stop before the store is cleared, or its next tick would save the finished
      // attempt again.
      stop()
      store.clear()
      win.open('party/party_v2/micro_party_wcs/test_over', { userExamGuid: attemptGuid(), guid: ExamGuid })
    },
  })

  // The seconds are taken at the tap, so time spent on the confirmation doesn't count.
  return { paper, state, attempt, closeTest: () => handInPaper.run(attempt.seconds) }
}
