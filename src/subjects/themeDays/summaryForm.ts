/*
 * Keeps the entries of a summary form and publishes them, together with poster, photos and, if
 * wanted, a copy into the minutes of a meeting. The theme day is loaded in both cases, since even
 * a new summary begins with its times, poster and photos. The text of a new summary lives in a
 * draft, while an edit takes it from the record. Before sending, the form catches up with the
 * record and asks if a colleague's summary would be replaced. Entries restored after a restart are
 * held back until the theme day is there.
 */
import { computed, reactive, ref, toRef, toRefs, watch } from 'vue'
import { itemOf } from '@/components/detail'
import { lookAgain } from '@/components/freshness'
import { useDraft } from '@/components/publish/draft'
import { useFormPictures } from '@/components/publish/pictures'
import { settleEntries, useRestored } from '@/components/restored'
import { getYMDHMDate } from '@/core/dates'
import { NO_ANSWER } from '@/core/messages'
import { plainText } from '@/core/texts'
import { imgEntity } from '@/core/uploads'
import { mayHaveArrived } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { MEETING_TYPES } from '@/subjects/meetings/constants'
import { PUBLISHING, agreesToReplace } from '@/subjects/meetings/requests'
import { postSummary } from './events'
import { publishedText, useFilledForm } from './forms'
import { useMinutesCopies } from './minutesCopy'
import { posterAt, usePictureRules, usePoster } from './pictures'
import { SUMMARY_DRAFT, type ZtdrActivity, isSummary } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'

/**
 * Publishes a theme day's summary, or changes it. Only a new summary has a draft and can be copied into the
 * minutes.
 */
export function useSummaryForm(guid: string, editing: boolean) {
  const win = useWindow()
  const { getWrapped, postJson, Token, ZTDR_NOTICE_DETAIL, ZTDR_SUMMARY_PUBLISH } = useThemeDayService()
  const copies = useMinutesCopies()
  const poster = usePoster(1)
  const photos = useFormPictures(usePictureRules())
  // An edit has no draft key, so its text can't mix with that of a new summary.
  const { draft: content, forget } = useDraft(editing ? undefined : SUMMARY_DRAFT + guid, '')
  const form = reactive({
    start_date: '',
    end_date: '',
    sameToShyk: false,
    typeId: '',
    typeName: '',
    observers: '',
  })

  /** A colleague may have been faster: a new summary would replace theirs. The same text is the user's own. */
  const isLate = (day?: ZtdrActivity) =>
    !editing && !!day && isSummary(day) && day.Meetingdesc !== content.value

  // If a colleague has already published and the user has written nothing yet, a message takes the
  // place of the form. With a draft the form still opens, and `prepare` asks later. `stands` is
  // declared further down, but is read here after an await, when the setup has run through.
  async function load() {
    const found = itemOf(await getWrapped(ZTDR_NOTICE_DETAIL, { Token, Guid: guid }))
    const isNeedless = !stands.value && !content.value && 'item' in found && isLate(found.item)
    return isNeedless ? { placeholder: '活动纪要已经发布，请返回查看' } : found
  }

  // For a new summary `content` is left out, as loading would otherwise overwrite the draft.
  const taken = (day: ZtdrActivity) => ({
    start_date: getYMDHMDate(day.StartTime),
    end_date: getYMDHMDate(day.EndTime),
    photos: (day.FileEntityList ?? []).map(imgEntity),
    ...posterAt(day.ThemeImg),
    ...(editing && { content: day.Meetingdesc ?? '' }),
  })

  // Switching either way clears the type, so a copy needs a fresh choice.
  function copyIntoMinutes(sameToShyk: boolean) {
    Object.assign(form, { sameToShyk, typeId: '', typeName: '' })
  }

  async function chooseType() {
    const type = await win.pick(MEETING_TYPES, form.typeId || undefined, '会议类型')
    if (type) Object.assign(form, { typeId: type.value, typeName: type.text })
  }

  // Gives back the answer, except when it is unknown whether the summary arrived and a copy is
  // wanted. Then the user is asked to publish again, and nothing is returned.
  async function send() {
    const answer = await postJson(ZTDR_SUMMARY_PUBLISH, {
      Token,
      Guid: guid,
      Meetingdesc: content.value,
      StartTime: form.start_date,
      EndTime: form.end_date,
      ThemeImg: poster.path,
      FileEntityList: photos.list,
    })
    if (answer.ok || !mayHaveArrived(answer) || !form.sameToShyk) return answer
    // The copy into the minutes follows only after an answer. The same summary may arrive twice.
    lookAgain()
    settleEntries(win, false)
    return void win.alert('活动纪要可能已经发布。请再次发布，以便同步到三会一课。', NO_ANSWER)
  }

  const { run } = useThemeDayAction({
    checks: () => [
      [!plainText(content.value), '主要内容不能为空'],
      [!photos.list.length, '现场照片不能为空'],
      [form.sameToShyk && !form.typeId, '请选择同步到三会一课的会议类型'],
    ],
    waiting: PUBLISHING,
    lookIn: '主题党日详情',
    sendsEntries: true,
    // `catchUp` returns the theme day as it is now, which is what `isLate` must judge. If the user
    // declines to replace the other summary, no function is returned and nothing is sent.
    async prepare() {
      if (!isLate(await catchUp()) || (await agreesToReplace(win, '活动纪要'))) return send
    },
    // Observers are separated by spaces, and empty parts are dropped: "A  B" with two spaces gives
    // A and B. `item` is set here, because the form publishes only once the theme day has loaded.
    done() {
      forget()
      win.toast(publishedText(editing))
      const ShykObserverList = form.observers.split(' ').flatMap((Observer) => (Observer ? { Observer } : []))
      const { OrganizName } = item.value!
      if (form.sameToShyk)
        void copies.post({ Guid: guid, meetType: form.typeId, OrganizName, ShykObserverList })
      win.leave()
    },
  })

  // One object over form, poster, photos and text, so that loaded and restored values can be
  // assigned in one go.
  const fields = reactive({ ...toRefs(form), ...toRefs(poster), photos: toRef(photos, 'list'), content })
  // Without the theme day's photos, publishing would delete them.
  const { item, stands, state, catchUp, changes } = useFilledForm<ZtdrActivity>({
    // The text counts as unsaved just for an edit; that of a new summary is kept by its draft.
    entered: () => [form, poster.path, photos.list, editing && content.value],
    load,
    form: fields,
    taken,
    together: ['start_date', 'end_date'],
    waits: !editing,
    event: postSummary,
    publish: run,
  })

  // What comes back waits for the theme day, with which the form begins.
  const restored = ref<object>()
  // While restored entries still wait, reading gives them back unchanged, so saving again before
  // the theme day has loaded doesn't lose them.
  const changed = computed({
    get: () => restored.value ?? { ...changes(), content: undefined },
    set: (kept) => (restored.value = kept),
  })
  useRestored(editing ? undefined : SUMMARY_DRAFT + guid, { changed }, content)
  // The source has a value only when both theme day and restored entries are there, whichever
  // comes first. Clearing `restored` triggers the watcher once more, with undefined, which
  // `Object.assign` ignores.
  watch(
    () => item.value && restored.value,
    (kept) => {
      Object.assign(fields, kept)
      restored.value = undefined
    },
  )

  return { stands, state, form, content, poster, photos, copyIntoMinutes, chooseType }
}
