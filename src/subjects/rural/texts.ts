import { SUPPLY, type SupplyDemandItem, type VillageProduct } from './records'

type Text = string | undefined

/** A guest doesn't see the middle of a mobile number. */
export function getTel(number: Text, isGuest: boolean) {
  const whole = String(number ?? '')
  return isGuest && whole.length > 10 ? `${whole.slice(0, 3)}****${whole.slice(-4)}` : whole
}

export const dayOf = (time: Text) => String(time ?? '').split(' ')[0] ?? ''

/** An advert's caption. */
export const shortened = (name: Text) => (name && name.length > 12 ? `${name.slice(0, 10)}...` : (name ?? ''))

/** A detail shows eight at the most. */
export const picturesOf = (addresses: Text) =>
  String(addresses ?? '')
    .split(',')
    .filter(Boolean)
    .slice(0, 8)

/** One price or a range; empty when the post names none. */
export function perUnit(unit: Text, ...prices: unknown[]) {
  const range = prices.filter((price) => (price ?? '') !== '').join('-')
  return range && `${range}元${unit ? `/${unit}` : ''}`
}

export function productPrice({ minprice, maxprice, markprice, unitname }: Partial<VillageProduct>) {
  if (minprice === undefined || maxprice === undefined) return perUnit(unitname, markprice)
  return perUnit(unitname, minprice, Number(minprice) === Number(maxprice) ? undefined : maxprice)
}

export const isSupply = ({ type }: Partial<SupplyDemandItem>) => Number(type) === SUPPLY

export const goodsPrice = (goods: Partial<SupplyDemandItem>) =>
  perUnit(goods.goodsuint, goods.pricemin, isSupply(goods) ? undefined : goods.pricemax)
