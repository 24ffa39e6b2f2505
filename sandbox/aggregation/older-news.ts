import type { Routes } from '../frame/call'
import { done } from '../frame/replies'

const nothing = () => ({ ...done, DataList: [] })

export const routes: Routes = { '/v1/get/news/list': nothing, '/v1/get/xftt/list': nothing }
