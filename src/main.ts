import './runtime/olderBrowsers'
import './runtime/clockSetBack'
import './theme/theme.css'
import './theme/dialogs.css'
import { onUserChangeElsewhere } from './core/records'
import { getSystemUrl } from './core/services'
import { SETTINGS_PARTS, settings } from './core/settings'
import { userCaller } from './core/userToken'
import { forwardFiles } from './runtime/forwardedFiles'
import { reportStart } from './runtime/install/started'
import { type PageModule, loadPage, setPages } from './runtime/pages'
import { identifyRequests, routeRequests } from './runtime/request'
import { loadSettings } from './runtime/settings'
import { applyStyles, showNoStart, startAnew, startPhone } from './runtime/start'
import { canStore } from './runtime/stores'
import { renewSignIn } from './subjects/account/renewal'
import { setDefaultSystemUrl } from './subjects/shell/serviceList'

setPages(
  // These lead to the main screen and its tabs. The list of all pages is long: it comes once that screen stands.
  import.meta.glob<PageModule>([
    './pages/{entry,login,index,index_nav,home/home_index,home/home_first_page}.vue',
    './pages/{party/party_index_v2,careers/careers_index,service/v2/service_index_v2,owner/owner_index}.vue',
  ]),
  () => import('./allPages'),
)

const LAUNCH = 'entry'

/** Not at the top level: pages that share this file's code would wait for its end. */
async function start() {
  await applyStyles()
  if (!canStore()) return showNoStart('浏览器禁止了本站存储数据，请在浏览器设置中允许 Cookie 后重试')
  // Open windows hold the former user's token beside the new user's records.
  onUserChangeElsewhere(startAnew)
  if (!(await loadSettings(SETTINGS_PARTS))) return showNoStart('暂时无法启动，请检查网络后重试')
  const { DEBUG, forwarder, sandbox } = settings()
  // As the browser reads it: a forwarder might take `https://own.host\@other.host` for the other host's.
  if (forwarder) {
    routeRequests((address) => forwarder + encodeURIComponent(new URL(address).href))
    forwardFiles()
  }
  identifyRequests(userCaller(renewSignIn))
  if (DEBUG) (await import('./runtime/log')).logAnswers()

  // In the sandbox a page opens straight by its address: /?page=party/dwgk_list&extras={"guid":"1"}
  const asked = new URLSearchParams(sandbox ? location.search : '')
  const firstPage = asked.get('page') ?? LAUNCH
  // Without a launch nobody has stored the services' addresses yet.
  if (firstPage !== LAUNCH && !getSystemUrl()) setDefaultSystemUrl()
  await startPhone(LAUNCH, firstPage, JSON.parse(asked.get('extras') ?? '{}') as object)
  void loadPage(firstPage).then(reportStart)
}

void start()
