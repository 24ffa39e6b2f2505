import { GROUP_INFO } from '@/core/records'
import { cache } from '@/runtime/stores'

/** The branch's group in the cloud chat, and the member's signature for it. */
export interface YtxGroupInfo {
  GroupId: string
  SelfInfo?: { UserSig?: string }
}

export const getYtxGroupInfo = () => cache.get<YtxGroupInfo | ''>(GROUP_INFO) || undefined
export const saveYtxGroupInfo = (info: YtxGroupInfo) => cache.set(GROUP_INFO, info)
