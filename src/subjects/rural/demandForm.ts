/*
 * Builds the form for a purchase request on top of the shared goods entries and publishing steps.
 * It adds a price range and a deadline, checks them after the common goods checks, and maps the
 * entries to the field names of the service. The page gets the entries, the busy state and the
 * actions to publish and to pick a deadline.
 */
import { useRestored } from '@/components/restored'
import { isPoneAvailable } from '@/core/checks'
import { getYMD } from '@/core/dates'
import { html2Escape } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { GOODS_QUESTION, goodsChecks, useGoodsEntries } from './goodsForm'
import { isPositive, usePublishing } from './publishing'
import { usePublisher } from './viewer'

/** Publishes what somebody wants to buy. */
export function useDemandForm() {
  const win = useWindow()
  const { regionCode } = usePublisher()

  // Prices are typed as text, so the range is compared as numbers: as text, "10" would sort before
  // "9". Equal prices pass, since only a lowest above the highest is refused.
  const { entries, busy, publish } = usePublishing({
    fields: { ...useGoodsEntries(), highest: '', lowest: '', deadline: Date.now() },
    plain: ({ title, description, person }) => ({ 标题: title, 描述: description, 名称: person }),
    checks: (one) => [
      ...goodsChecks(one),
      [!isPositive(one.lowest), '请填写正确的最低价'],
      [!isPositive(one.highest), '请填写正确的最高价'],
      [Number(one.lowest) > Number(one.highest), '最低价不能大于最高价'],
      [!one.person, '联系人不能为空'],
      [!isPoneAvailable(one.phone), '手机号码有误'],
    ],
    question: GOODS_QUESTION,
    address: useRuralEndpoints().publishBuyInfoUrl,
    tokenInForm: true,
    // Title and description are escaped here and not in the entries, so the user goes on editing
    // the plain text.
    record: (one, userId) => ({
      userid: userId,
      username: one.person,
      userphone: one.phone,
      typeid: one.category?.catId,
      goodsname: html2Escape(one.title),
      uint: one.category?.unitname,
      buycount: one.count,
      pricemax: one.highest,
      pricemin: one.lowest,
      extcommit: html2Escape(one.description),
      finishtime: getYMD(one.deadline),
      regioncode: regionCode,
    }),
    success: '求购信息发布成功',
    failure: '发布失败',
  })

  async function pickDeadline() {
    // The deadline is kept in milliseconds, so it is wrapped in a `Date` for the picker and turned
    // back afterwards. Without a choice it stays as it was.
    const chosen = await win.pickDate('date', new Date(entries.deadline))
    if (chosen) entries.deadline = chosen.getTime()
  }

  useRestored('demand', entries)

  return { entries, busy, publish, pickDeadline }
}
