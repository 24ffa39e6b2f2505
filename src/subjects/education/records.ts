/**
 * Describes a list row and the full article of the two studies.
 */
export interface TwoStudiesItem {
  Id: number | string
  NewsTitle: string
  ThemePic?: string
  NewsClicks?: number
  PostTime: number
}

export interface TwoStudiesDetail {
  NewsTitle: string
  RegionName?: string
  PostTime: number
  NewsContent?: string
}
