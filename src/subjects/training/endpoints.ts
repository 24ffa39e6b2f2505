/*
 * Builds the addresses of the training service, each tied to the type of data its reply carries,
 * so that callers get typed rows without casts. Reads name their row type; saving, updating and
 * deleting a plan leave it open.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply } from '@/core/replies'
import type {
  MyTrainRow,
  TrainClass,
  TrainHours,
  TrainPlan,
  TrainPlanDetail,
  TrainSignInfo,
  TrainUserInfo,
} from './records'

/** The training service knows its users by their phone number: it gets no token. */
export const useTrainingEndpoints = defineEndpoints(({ NEW_GADO_API_URL }) => {
  // The path goes in without a leading slash: 'plan/save' becomes /api/training/plan/save under
  // the base address.
  const training = <Data>(path: string) => at<DataReply<Data>>(NEW_GADO_API_URL, `/api/training/${path}`)
  return {
    GET_TRAIN_INFO: training<TrainUserInfo[]>('member/info'),
    GET_TRAIN_TIMES: training<TrainHours[]>('my/train/time'),
    GET_MY_TRAIN: training<MyTrainRow[]>('my/train/list'),
    GET_TRAIN_CLASSES: training<TrainClass[]>('class/lists'),
    GET_TRAIN_CLASS_COURSE: training<TrainPlan[]>('plan/list'),
    GET_TRAIN_COURSE_DETAIL: training<TrainPlanDetail[]>('plan/detail'),
    GET_TRAIN_COURSE_PUBLISH: training('plan/save'),
    GET_TRAIN_COURSE_UPDATE: training('plan/update'),
    GET_TRAIN_COURSE_DELETE: training('plan/delete'),
    GET_TRAIN_COURSE_SIGNIN: training<TrainSignInfo>('plan/sign/info'),
  }
})
