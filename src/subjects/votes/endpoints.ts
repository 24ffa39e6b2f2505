/*
 * Typed addresses of the vote requests, all under `GUDO_API_URL`; the first type argument of
 * `StateReply` is the single entity a reply carries, the second the type of its rows, as for votes
 * and voters.
 */
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { Vote, Voter } from './records'

export const useVoteEndpoints = defineEndpoints(({ GUDO_API_URL }) => ({
  voteList: at<StateReply<unknown, Vote>>(GUDO_API_URL, '/moru/v1/get/vote/list'),
  voteDetail: at<StateReply<Vote>>(GUDO_API_URL, '/moru/v1/get/vote/id'),
  votePublish: at<StateReply>(GUDO_API_URL, '/moru/v1/post/vote'),
  voteVoting: at<StateReply>(GUDO_API_URL, '/moru/v1/post/vote/id'),
  voteVotedList: at<StateReply<unknown, Voter>>(GUDO_API_URL, '/moru/v1/get/vote/record/list'),
  voteDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/vote/id'),
}))
