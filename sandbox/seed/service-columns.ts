import type { IconName } from '@/components/icons'
import type { PagePath } from '@/runtime/pages'

/** The homes that no screen of the app leads to, as sections of "服务 › 生活服务". One line makes an entry. */
export const serviceColumns: [section: string, label: string, icon: IconName, page: PagePath][] = [
  ['党建专栏', '主题党日', 'calendar', 'party/ztdr/ztdr_parent'],
  ['党建专栏', '我的党日', 'party', 'party/ztdr/my_ztdr_parent'],
  ['党建专栏', '党费台账', 'wallet', 'party/dues/party_fee_head'],
  ['党建专栏', '银行卡', 'bank', 'owner/owner_bankcard'],
  ['党建专栏', '先锋党员', 'star', 'owner/vanguard_party/vanguard_party_main'],
  ['党建专栏', '我的培训', 'talent', 'party/party_v2/train/train_index_main'],
  ['党建专栏', '党建书苑', 'book', 'party/party_v2/micro_party_newyork/party_newyork_index'],
  ['党建专栏', '两学一做', 'party', 'party/lxyz_list'],
  ['党建专栏', '学习专栏', 'document', 'party/party_v2/micro_party_class/twolearn_onedo/twolearn_onedo'],
  ['党建专栏', '视频学习', 'video', 'party/party_learn_list_head'],
  ['党建专栏', '我的会议', 'users', 'kivo/party/shyk/my_shyk_first_parent'],
  ['党建专栏', '会议回收站', 'delete', 'kivo/party/shyk/shyk_hsz_parent'],
  ['党建专栏', '先锋资讯', 'newspaper', 'home/xfzx/xfzx_list_main'],
  ['党建专栏', '先锋公益', 'heart', 'service/v2/xfpublic_main'],
  ['党建专栏', '微心愿', 'heart', 'party/service/party_service'],
  ['党建专栏', '精彩推荐', 'location', 'party/activities/activities_recommend_main'],
  ['党建专栏', '国企党建', 'building', 'party/party_v2/enterprises/enterprises_index_main'],
  ['党建专栏', '短信动员', 'send', 'party/party_dxdy'],
  ['党建专栏', '党务首页', 'home', 'party/party_index'],
  ['党建专栏', '网上支部', 'computer', 'party/party_v2/index_wsdzb'],

  ['政务专栏', '办事指南', 'book', 'goverment/goverment_bszn_main'],
  ['政务专栏', '办件查询', 'search', 'goverment/goverment_bjcx_main'],
  ['政务专栏', '民情速递', 'comment', 'goverment/goverment_mqsd_main'],
  ['政务专栏', '政务动态', 'document', 'goverment/goverment_xxgk_main'],
  ['政务专栏', '风土人情', 'picture', 'goverment/goverment_ftrq'],
  ['政务专栏', '政务服务', 'service', 'goverment/goverment_index'],

  ['三农专栏', '一村一品', 'trophy', 'service/ovop/ovop_main'],
  ['三农专栏', '乡村旅游', 'location', 'service/travel/travel_main'],
  ['三农专栏', '供求信息', 'wallet', 'service/supply/supply_main'],
  ['三农专栏', '劳务用工', 'users', 'service/labor_employment/labor_employment_main'],
  ['三农专栏', '三农服务', 'home', 'service/service_index_main'],
  ['三农专栏', '居民养老', 'user', 'service/v2/resident_endowment'],
]
