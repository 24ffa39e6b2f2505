import './timing'
import '../src/theme/theme.css'
import '../src/theme/dialogs.css'
import { type PageModule, setPages } from '@/runtime/pages'
import { startPhone } from '@/runtime/start'

// The phone with pages of its own, which no build of the app holds.
setPages(import.meta.glob<PageModule>('./pages/*.vue'))
await startPhone(new URLSearchParams(location.search).get('page') ?? 'start')
