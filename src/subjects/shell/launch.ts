import { ref } from 'vue'
import { standInForLosses } from '@/runtime/install/offline'
import { loadPage } from '@/runtime/pages'
import { cache, local } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { SIGN_IN_AGAIN } from '@/core/messages'
import { getUserEntity, isUserLost } from '@/core/records'
import { forgetPassword } from '@/subjects/account/credential'
import { renewSignIn } from '@/subjects/account/renewal'
import { HAS_LOGOUT, clearRecords } from '@/subjects/account/session'
import { useShellEndpoints } from './endpoints'
import { refreshServiceList } from './serviceList'
import { sendStartupInfo } from './usageRecords'

/** Storage key, set when the main screen has been opened. From then on the app starts there, even without a user. */
export const HOME_SEEN = 'ajax_cache_gotoIndexType'

const SECONDS = 3

const MAIN_SCREEN = ['index', 'index_nav', 'home/home_index', 'home/home_first_page']

const SIGNED_OUT: Record<string, string> = {
  1: '密码已失效 重新登录',
  2: '验证码已失效 重新登录',
}

/** The work behind the launch picture, and the page that follows after three seconds or a tap. */
export function useLaunch() {
  const win = useWindow()
  const { GET_SYSTEMURL_URL } = useShellEndpoints()
  const user = getUserEntity()
  const lapsed = user ? SIGNED_OUT[local.get(HAS_LOGOUT)] : isUserLost() && SIGN_IN_AGAIN
  const toIndex = !lapsed && (!!user || Number(cache.get(HOME_SEEN)) === 1)
  const secondsLeft = ref(SECONDS)
  let gone = false

  const stopCounting = win.every(1000, () => secondsLeft.value > 1 && secondsLeft.value--)

  function gonext() {
    if (gone) return
    gone = true
    stopCounting()
    if (lapsed) {
      win.toast(lapsed)
      clearRecords()
    }
    void (getUserEntity() ? renewSignIn() : forgetPassword())

    if (toIndex) win.open('index', {}, { fresh: true, still: true })
    else win.open('login', { backKeyType: 0 }, { still: true })
  }

  // Nothing waits for these requests: the app must also start without an answer.
  void refreshServiceList(GET_SYSTEMURL_URL).then((list) => sendStartupInfo(list.appapiurl ?? ''))
  win.after(SECONDS * 1000, gonext)
  // Loads the code of the next pages meanwhile, so that they open at once.
  const next = toIndex ? MAIN_SCREEN : ['login', ...MAIN_SCREEN]
  void standInForLosses().then(() => next.forEach((page) => void loadPage(page).catch(() => {})))

  return { secondsLeft, gonext }
}
