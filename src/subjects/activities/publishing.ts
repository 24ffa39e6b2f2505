/*
 * Publishes activities in two ways: composed freely, or derived from a venue. Both forms give
 * usePublishForm their fields, checks, request and what follows success, and both post to the same
 * address. In the free form the category and the poster arrive as events and the place through a
 * callback; all end up in reactive state, which the checks and the request read when they run. For
 * venues, venueTimes judges each pick of a start or an end, and the form's checks look at the
 * whole span once more.
 */
import { computed, reactive, ref, toRefs } from 'vue'
import { useRows } from '@/components/detail'
import { usePublishForm } from '@/components/publish/form'
import { type SpanRule, minuteOf } from '@/components/timeSpan'
import { lineCheck } from '@/core/checks'
import { tellPartyHome } from '@/core/partyHome'
import { posterPath } from '@/core/posters'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { emptyEmoji, textToMarkup, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { streetOf } from '@/subjects/places/addresses'
import type { PickedLocation } from '@/subjects/places/records'
import { usePlacePicker } from '@/subjects/places/windows'
import { useActivityEndpoints } from './endpoints'
import { type Poster, getThemePic, hd_type } from './events'
import type { Activity } from './records'

const NO_TIMES = '开始时间或结束时间有误'

/** The fields that both forms share. */
const useTerms = () => reactive({ start: '', end: '', people: 1, ownBranch: true })

/**
 * The token goes out under a lower-case name here, while useAsk spells it Token.
 */
export function usePosterTemplates() {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: token } = useServices()
  const { activityMobanList } = useActivityEndpoints()
  return useRows(() => getWrapped(activityMobanList, { token }))
}

export function useActivityForm() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { activitySend } = useActivityEndpoints()
  const terms = useTerms()
  const own = reactive({ title: '', address: '', typeName: '', typeId: '' })
  // The event's keys, typeName and typeId, are also keys of own, so they can be copied as they
  // are. Publishing is refused until typeId is filled.
  win.on(hd_type, (category) => Object.assign(own, category))

  const place = ref<PickedLocation>()
  const pickPlace = usePlacePicker((picked) => {
    place.value = picked
    // A new pick replaces whatever address stood here. If the address is edited afterwards, the
    // coordinates and the region still come from the picked place.
    own.address = streetOf(picked)
  })
  const compartment = computed(
    () => place.value && [place.value.province, place.value.city, place.value.district].join(' ').trim(),
  )
  // The check and the request share this, so the address that is sent is the one that was checked.
  const street = () => emptyEmoji(own.address).trim()

  const templates = usePosterTemplates()
  const chosenPoster = ref<Poster>()
  win.on(getThemePic, (chosen) => (chosenPoster.value = chosen))
  // The user's choice comes first. Otherwise the first template found serves; flatMap skips
  // categories without templates, so if the first category has none, the second one's first
  // template is taken. With neither, the poster is undefined and an empty address is sent.
  const poster = computed(() => {
    const [first] = templates.item.value?.flatMap(({ templateEntity }) => templateEntity ?? []) ?? []
    return chosenPoster.value ?? (first && { themePic: first.TemplateUrl, relativeUrl: first.RelativeUrl })
  })

  // toRefs keeps the link to own and terms: what is written to fields reaches them too. Spreading
  // the plain values would only copy them.
  const fields = reactive({ ...toRefs(own), ...toRefs(terms), place, chosenPoster })

  const form = usePublishForm({
    draftKey: 'user_cache_activity_content',
    fields,
    plain: {},
    waiting: '',
    lookIn: '活动列表',
    // The title's limit counts UTF-16 units of the trimmed text, before utf16toEntities changes
    // it, so a single emoji can use up two or more of the 30.
    checks: ({ text }) => [
      lineCheck('活动主题', own.title.trim()),
      [own.title.trim().length > 30, '活动主题最多30字'],
      [!terms.start || !terms.end, NO_TIMES],
      lineCheck('活动地点', street()),
      [!own.typeId, '活动类型不能为空'],
      lineCheck('活动内容', text),
    ],
    // An address is required but a picked place isn't, so coordinates and region fall back to
    // empty text. ownBranch goes out as 1 or 0.
    send: ({ text, pictures }) =>
      postJson(activitySend, {
        Token,
        CategoryGuid: own.typeId,
        ActivityTitle: utf16toEntities(own.title.trim()),
        ActivityThemUrl: poster.value?.relativeUrl ?? '',
        ActivityDesc: utf16toEntities(text),
        StartTime: terms.start,
        EndTime: terms.end,
        ActivityPlace: street(),
        Longitude: place.value?.lng ?? '',
        Latitude: place.value?.lat ?? '',
        PeopleNumber: terms.people,
        IsLimitSign: Number(terms.ownBranch),
        FileEntityList: pictures,
        Province: place.value?.province ?? '',
        City: place.value?.city ?? '',
        District: place.value?.district ?? '',
        AdCode: place.value?.adcode ?? '',
      }),
    done() {
      win.toast('发布成功!')
      tellPartyHome(win)
      win.close()
    },
  })

  return { form, terms, own, place, compartment, pickPlace, poster, posterState: templates.state }
}

/** For venues no time may lie in the past, but start and end may be the same minute. */
export const venueTimes: SpanRule = (picked, span, now) => {
  // A time equal to now hasn't passed yet.
  const passed = (time: string) => minuteOf(time).getTime() < now
  // The times are texts such as 2026-05-04 10:00, whose fixed width makes their text order the
  // order in time. Equal times aren't reversed, nor is a span with only one side chosen.
  const reversed = !!span.start && !!span.end && span.start > span.end
  if (picked === 'start') {
    if (passed(span.start)) return '开始时间不能小于当前时间！'
    // An end that has itself passed doesn't stand in the way of a new start. At nine, a start of
    // 11:00 is accepted over an end of 08:00, but refused over one of 10:00, which could still be
    // meant.
    return reversed && !passed(span.end) ? '开始时间不能大于结束时间！' : ''
  }
  if (passed(span.end)) return '结束时间不能小于当前时间！'
  // An end gets no such allowance: 10:00 is refused under a start of 11:00.
  return reversed ? '结束时间不能小于开始时间！' : ''
}

/** An activity that takes its title, category, poster and place from a venue. */
export function useVenueForm(venue: Activity) {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { activitySend } = useActivityEndpoints()
  const terms = useTerms()

  // Only the terms are fields of this form. Title, category, poster and place are read from the
  // venue when sending, and the name for restoring holds the venue's Guid, which keeps venues
  // apart.
  const form = usePublishForm({
    plain: {},
    item: { content: venue.ActivityDesc },
    restoredAs: `venue_${venue.Guid}`,
    fields: terms,
    waiting: '正在发布活动中...',
    lookIn: '活动列表',
    // A start of 11:00 with an end of 08:00 is stopped here, while 10:00 to 10:00 passes.
    checks: ({ text }) => [
      // Once the chosen end has passed, the user can pick a start that lies after it.
      [!terms.start || !terms.end || terms.start > terms.end, NO_TIMES],
      lineCheck('活动内容', text),
    ],
    // The venue's title is markup already and goes out unchanged, whereas the typed text is turned
    // into markup first. The poster is sent as a path, and only if the venue's address for it
    // contains a double slash; otherwise it is empty.
    send: ({ text, pictures }) =>
      postJson(activitySend, {
        Token,
        ActivityTitle: venue.ActivityTitle,
        CategoryGuid: venue.CategoryGuid,
        ActivityThemUrl: venue.ActivityThemUrl?.includes('//') ? posterPath(venue.ActivityThemUrl) : '',
        ActivityDesc: utf16toEntities(textToMarkup(text)),
        StartTime: terms.start,
        EndTime: terms.end,
        ActivityPlace: venue.ActivityPlace,
        Longitude: venue.Longitude,
        Latitude: venue.Latitude,
        PeopleNumber: terms.people,
        IsLimitSign: Number(terms.ownBranch),
        FileEntityList: pictures,
      }),
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })

  return { form, terms }
}
