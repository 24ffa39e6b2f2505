/**
 * Describes the rows that the rural cloud sends for goods, travel and labour, and the `Kind` into
 * which their categories and types are converted. The types vanish at run time, so nothing here
 * checks a reply; `SUPPLY` and `DEMAND` are the only values that remain. Several numbers may
 * arrive as text, so code that compares or calculates has to convert them first. Optional fields
 * need a fallback where they are read.
 */
type Price = number | string

export interface GoodsCategory {
  /**
   * Compared as text in `categoryTree`, where the id 1 and the pid "1" match.
   */
  id: number | string
  /** 0 at the top. */
  pid: number | string
  name: string
  img?: string
  /**
   * `initTypeData` converts it with `Number`, so "2" is also filed under level 2; level 1 comes
   * from a separate request.
   */
  level: number | string
  unitname?: string
}

export interface RuralAdSlide {
  atturl: string
  aname: string
}

export interface RuralRecommendation {
  /** "ycyp": village products, "xcly": travel, others: labour. */
  type: string
  guid: string
  pname: string
  img: string
  locaname: string
}

export interface VillageProduct {
  guid: string
  goodsname: string
  img: string
  villagename: string
  minprice?: Price
  maxprice?: Price
  markprice?: Price
  unitname: string
  createtime: string
  regionname?: string
  supplytime?: string
  personname?: string
  persontel?: string
  goodsintro?: string
  goodsspecialty?: string
  /** Picture addresses, joined by commas. */
  original?: string
}

/**
 * Also the keys of the texts in `useGoodsPost` and the `supplyOrBuy` value of its request, so
 * changing a number changes what is sent.
 */
export const SUPPLY = 1
export const DEMAND = 2

export interface SupplyDemandItem {
  goodsid: string
  goodsname: string
  goodsthemepic: string
  type: number | string
  shortaddress: string
  pricemin: Price
  pricemax: Price
  goodsuint?: string
  createtime: string
}

interface GoodsDetail {
  good_name: string
  typename: string
  create_time: string
}

export interface SupplyDetail extends GoodsDetail {
  sale_type: string
  market_time: string
  supply_uint: string
  supply_count: Price
  good_price: Price
  good_band?: string
  good_package?: string
  supply_person: string
  supply_phone: string
  supply_short_address: string
  supply_full_address: string
  good_detail: string
  good_pic_paths?: string
  buy_url?: string
}

export interface DemandDetail extends GoodsDetail {
  buy_count: Price
  buy_uint: string
  price_min: Price
  price_max: Price
  finish_time: string
  buy_short_address: string
  buy_full_address: string
  buy_person: string
  buy_phone: string
  ext_commit: string
}

export interface GoodsMessage {
  /**
   * Either part may be missing; `useGoodsPost` then lists an empty text.
   */
  msgCommit?: { msg?: string }
}

export interface TravelType {
  guid: string
  typename: string
  typeimg: string
}

export interface TravelItem {
  guid: string
  travelname: string
  travelimg: string
  typename: string
  villagename: string
  travelintro?: string
  createtime: string
  regionname: string
  personname: string
  persontel: string
  original?: string
}

export interface LabourType {
  cat_id: number | string
  name: string
  image: string
}

export interface WorkerItem {
  workid: string
  workname: string
  classname: string
  villagename: string
  worktel: string
  themepic: string
  createtime: string
}

export interface WorkerDetail extends Pick<WorkerItem, 'workname' | 'worktel' | 'themepic'> {
  worksex: string
  score?: Price
  workinglife?: Price
  regionname: string
  workintro: string
}

/** What a market sorts its posts by: a goods category, a travel type or a trade. */
export interface Kind {
  /**
   * Text even where the cloud sends a number: a `cat_id` of 7 becomes "7".
   */
  id: string
  name: string
  img?: string
}
