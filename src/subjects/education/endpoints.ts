/*
 * Ties the list and the detail address of the two studies' articles to their reply types: rows for
 * one, a single entity for the other.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { TwoStudiesDetail, TwoStudiesItem } from './records'

export const useEducationEndpoints = defineEndpoints(({ RUTZ_API_URL }) => ({
  lxyzListURL: at<StateReply<unknown, TwoStudiesItem>>(RUTZ_API_URL, '/moru/get/news/list/'),
  lxyzDetailURL: at<StateReply<TwoStudiesDetail>>(RUTZ_API_URL, '/moru/get/news/detail/'),
}))
