/*
 * Lists the addresses for account requests at two back ends and binds each to the type of its
 * reply, so that callers can read an answer's fields without casting.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type { Bases } from '@/core/services'
import type { SignInReply, VisitorAccount } from './records'

/**
 * The compiler can't check a type argument against the service: a wrong one shows only at run
 * time. The bases come in as a parameter, so no host is fixed here.
 */
export const accountEndpoints = ({ BASE_COMMON_URL, KIVO_API_URL }: Bases) => ({
  // The user centre
  LOGIN_URL: at<SignInReply>(BASE_COMMON_URL, '/moru/v1/put/user/login?format=json'),
  GET_VRECODE_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/get/sms/validatecode?format=json'),
  VALIDATE_VALUDATE_CODE: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/sms/validatecode?format=json'),
  SET_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/post/user/password?format=json'),
  FORGOT_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/user/forgot/password?format=json'),
  MODIFY_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/user/modify/password?format=json'),
  REGISTER_URL: at<SignInReply>(BASE_COMMON_URL, '/moru/v1/post/user/register?format=json'),
  LOGOFF_URL: at<StateReply>(BASE_COMMON_URL, '/moru/post/user/logoff/v1?format=json'),

  // Visitor accounts
  KIVO_LOGIN_API: at<DataReply<VisitorAccount>>(KIVO_API_URL, 'api/v1/user/login'),
  KIVO_REGISTER_API: at<DataReply<VisitorAccount>>(KIVO_API_URL, 'api/v1/user/save'),
  KIVO_RESET_PWD_API: at<DataReply>(KIVO_API_URL, 'api/v1/user/update'),
  KIVO_DELETE_USER_API: at<DataReply>(KIVO_API_URL, 'api/v1/user/delete'),
})

/**
 * Callers pick addresses from the result by key, as in `const { LOGIN_URL } =
 * useAccountEndpoints()`, so a key renamed above must change there too.
 */
export const useAccountEndpoints = defineEndpoints(accountEndpoints)
