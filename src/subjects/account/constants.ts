export const NO_CONSENT = '请阅读并同意相关隐私政策'

/** What a code from an SMS is asked for. */
export type CodeOperation =
  'LOGININGVERCODE' | 'FORGOTPASSWORD' | 'MODIFYPASSWORD' | 'MODIFYMOBILE' | 'REGEDISED'
