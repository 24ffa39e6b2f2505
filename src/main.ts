import './theme/theme.css'
import './theme/dialogs.css'
import { settings } from './core/settings'
import { type JsonRecord, type PageModule, setPages } from './runtime/pages'
import { loadSettings } from './runtime/settings'
import { startPhone } from './runtime/start'

setPages(import.meta.glob<PageModule>('./pages/**/*.vue'), () => import('./components/MissingPage.vue'))

await loadSettings()

// In the sandbox a page opens straight by its address: /?page=party/dwgk_list&extras={"guid":"1"}
const asked = new URLSearchParams(settings().sandbox ? location.search : '')
await startPhone(asked.get('page') ?? 'entry', JSON.parse(asked.get('extras') ?? '{}') as JsonRecord)
