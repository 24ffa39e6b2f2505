/*
 * Supplies the starting entries, with the publisher's name and phone filled in, the confirming
 * question and the checks.
 */
import type { Checks } from '@/components/action'
import type { PayloadOf } from '@/runtime/events'
import type { setGoodsCat } from './events'
import { isPositive } from './publishing'
import { usePublisher } from './viewer'

// What the forms for supply and for demand have in common.

export function useGoodsEntries() {
  const { name, phone } = usePublisher()
  // The cast keeps the payload in `GoodsEntries`; a bare `undefined` would lose its type.
  const category = undefined as PayloadOf<typeof setGoodsCat> | undefined
  return { category, title: '', description: '', count: '', person: name, phone }
}

export type GoodsEntries = ReturnType<typeof useGoodsEntries>

export const GOODS_QUESTION: [string, string] = ['是否确认发布信息？', '发布信息']

/**
 * A count of "0" or "3 kg" fails the last check.
 */
export const goodsChecks = ({ category, title, description, count }: GoodsEntries): Checks => [
  [!category, '请选择分类'],
  [!title, '请填写标题'],
  [!description, '请填写描述信息'],
  [!isPositive(count), '请填写正确的数量'],
]
