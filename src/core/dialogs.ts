import type { PageWindow } from '@/runtime/window'

/** The usual question before a deletion, for an action's `confirm`. */
export const DELETION: Parameters<PageWindow['confirm']> = ['确认删除吗？', '删除', '删除']

/** The title of all questions about meetings and theme days, and their question before a deletion. */
export const HINT = '墨如先锋提示'
export const SURE_TO_DELETE: typeof DELETION = ['是否确定删除?', HINT]
