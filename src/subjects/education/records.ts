export interface TwoStudiesItem {
  Id: number | string
  NewsTitle: string
  ThemePic?: string | null
  NewsClicks?: number
  PostTime: number
}

export interface TwoStudiesDetail {
  NewsTitle: string
  RegionName?: string | null
  PostTime: number
  NewsContent?: string | null
}
