/*
 * Builds the addresses of the tests' services and ties each to the type of its reply.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { ExamPaper, ExamQuestion, ExamRankRow, ExamRecordRow, ExamResult, MicroExam } from './records'

export const useExamEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  // Completes the path of a reading service: 'question/list' becomes
  // '/moru/v1/get/microexam/question/list?format=json'. Handing in answers goes through a `post`
  // path and is therefore written out below.
  const get = <One, Row = unknown>(path: string) =>
    at<StateReply<One, Row>>(GUDO_API_URL, `/moru/v1/get/microexam/${path}?format=json`)
  return {
    WCSLIST_URL: get<unknown, MicroExam>('list'),
    WCSCONTENT_URL: get<MicroExam>('detail'),
    WCS_TESTLIST_URL: get<ExamPaper>('question/list'),
    WCS_ANSWER_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microexam/question?format=json'),
    WCS_RESULTED_URL: get<ExamResult>('myexam'),
    WCS_RESULT_URL: get<unknown, ExamRecordRow>('mytest/list'),
    WCS_ALL_URL: get<unknown, ExamQuestion>('myquestion/list'),
    WCS_RANKINGLIST: get<ExamRankRow, ExamRankRow>('toplist'),
  }
})
