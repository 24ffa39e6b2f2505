/*
 * Sets up the form for offering goods: the goods entries, a strip of up to three photos, and the
 * rules for checking and sending both. usePublishing gets all of this as one object and gives back
 * the reactive entries, the busy state and the publish action. The month picker writes into those
 * same entries. useRestored gets refs to the entries and to the held photos, so form and restored
 * state share one source.
 */
import { toRef, toRefs } from 'vue'
import { useRestored } from '@/components/restored'
import { isPoneAvailable } from '@/core/checks'
import { html2Escape } from '@/core/texts'
import { REQUEST_TIMEOUT } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { GOODS_QUESTION, goodsChecks, useGoodsEntries } from './goodsForm'
import { usePhotoStrip } from './photos'
import { timeData } from './pickLists'
import { isPositive, usePublishing } from './publishing'
import { usePublisher } from './viewer'

/** Publishes what somebody has to sell. */
export function useSupplyForm() {
  const win = useWindow()
  const { regionCode } = usePublisher()
  const photos = usePhotoStrip(3, '图片上传失败,请稍后再试！')

  const { entries, busy, publish } = usePublishing({
    fields: { ...useGoodsEntries(), price: '', saleType: '现货', months: [1, 12] },
    plain: ({ title, description, person, phone }) => ({
      标题: title,
      描述: description,
      联系人: person,
      手机号: phone,
    }),
    // Each pair names the condition that makes an entry wrong, then its message. isPositive turns
    // down '' and '0', so goods can't be offered for nothing.
    checks: (one) => [
      ...goodsChecks(one),
      [!isPositive(one.price), '请填写正确的价格'],
      [!isPoneAvailable(one.phone), '手机号码有误'],
      [!one.person, '联系人不能为空'],
      photos.check(),
    ],
    // A function, so the list is read when it is asked for and not while the form is being set up.
    pictures: () => photos.list,
    complete: photos.complete,
    question: GOODS_QUESTION,
    waiting: '正在加载...',
    address: useRuralEndpoints().publishSupplyUrl,
    timeout: 2 * REQUEST_TIMEOUT,
    // Title and description are escaped here, so the form keeps them as typed. The months go out
    // as one text: [3, 5] becomes '3,5'. Without a category, `uint` and `typeid` are undefined.
    record: (one, userId) => ({
      regioncode: regionCode,
      userid: userId,
      username: one.person,
      goodsname: html2Escape(one.title),
      uint: one.category?.unitname,
      count: one.count,
      price: one.price,
      uploadimgs: photos.addresses(),
      description: html2Escape(one.description),
      markettime: one.months.join(','),
      userphone: one.phone,
      saletype: one.saleType,
      typeid: one.category?.catId,
    }),
    success: '发布成功',
    failure: '发布失败， 请稍后重试',
  })

  async function pickMonths() {
    const chosen = await win.pickColumns(() => timeData, entries.months, '上市时间', ['开始月份', '结束月份'])
    // Without a choice the earlier months stay. The picked values become numbers, as in the
    // default [1, 12].
    if (chosen) entries.months = chosen.map(({ value }) => Number(value))
  }

  // Refs, not copies: a value written through them lands in the form itself.
  useRestored('supply', { ...toRefs(entries), photos: toRef(photos, 'held') })

  return { photos, entries, busy, publish, pickMonths }
}
