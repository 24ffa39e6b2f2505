import './timing'
import '../src/theme/theme.css'
import '../src/theme/dialogs.css'
import { type PageModule, setPages } from '@/runtime/pages'
import { startPhone } from '@/runtime/start'

// Starts the phone with the bench's own pages, which no build of the app contains.
setPages(import.meta.glob<PageModule>('./pages/*.vue'))
await startPhone(new URLSearchParams(location.search).get('page') ?? 'start')
