import { readFileSync } from 'node:fs'
import type { Settings } from '@/core/settings'

/** The deployment's settings, as the app reads them: both sides must agree on tokens and codes. */
export const settings: Settings = JSON.parse(readFileSync('public/settings.json', 'utf8'))
