/*
 * Turns the records of four markets into one shape, so that grids and lists need not know where a
 * post comes from. `useListings` takes the window and the viewer's phone rule once; its converters
 * then map single rows, and each listing carries its own `open`, bound to that row's id and name.
 * Fields that a market doesn't fill stay undefined.
 */
import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import {
  DEMAND,
  SUPPLY,
  type SupplyDemandItem,
  type TravelItem,
  type VillageProduct,
  type WorkerItem,
} from './records'
import { dayOf, goodsPrice, isSupply, productPrice } from './texts'
import { useViewer } from './viewer'
import { openDemand, openProduct, openSupply, openTravel, openWorker } from './windows'

/** A post of any market, as grids and lists show it. */
export interface Listing {
  /**
   * Doesn't identify goods by itself: a supply and a demand may have the same id, so compare
   * `side` as well.
   */
  id: string
  name: string
  picture?: string
  /** The picture is a person's. */
  portrait?: boolean
  /** Offered or wanted. */
  side?: typeof SUPPLY | typeof DEMAND
  price?: string
  phone?: string
  text?: string
  /**
   * The name of the travel type or trade, not the id of a `Kind`.
   */
  kind?: string
  place: string
  date?: string
  open: () => void
}

/** Makes listings of the markets' records. */
export function useListings() {
  const win = useWindow()
  const { shownPhone } = useViewer()
  return {
    product: (row: VillageProduct): Listing => ({
      id: row.guid,
      name: row.goodsname,
      picture: row.img,
      price: productPrice(row),
      place: row.villagename,
      date: dayOf(row.createtime),
      open: () => openProduct(win, row.guid, row.goodsname),
    }),
    goods: (row: SupplyDemandItem): Listing => ({
      id: row.goodsid,
      name: row.goodsname,
      picture: row.goodsthemepic,
      side: isSupply(row) ? SUPPLY : DEMAND,
      price: goodsPrice(row),
      place: row.shortaddress,
      date: dayOf(row.createtime),
      // Both sides share this converter, so the same test that sets `side` picks the detail
      // window.
      open: () => (isSupply(row) ? openSupply : openDemand)(win, row.goodsid, row.goodsname),
    }),
    travel: (row: TravelItem): Listing => ({
      id: row.guid,
      name: row.travelname,
      picture: row.travelimg,
      text: plainText(row.travelintro),
      kind: row.typename,
      place: row.villagename,
      date: dayOf(row.createtime),
      open: () => openTravel(win, row.guid, row.travelname),
    }),
    worker: (row: WorkerItem): Listing => ({
      id: row.workid,
      name: row.workname,
      picture: row.themepic,
      portrait: true,
      phone: shownPhone(row.worktel),
      kind: row.classname,
      place: row.villagename,
      date: dayOf(row.createtime),
      open: () => openWorker(win, row.workid, row.workname),
    }),
  }
}
