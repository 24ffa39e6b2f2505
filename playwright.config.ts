import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// Each run has a results folder of its own, as several may run at once. Its workers inherit this variable.
const run = (process.env.JOURNEYS_RUN ??= String(process.pid))

// The journeys write times without a zone, and mean China's.
const timezoneId = (process.env.TZ = 'Asia/Shanghai')

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${run}`,
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: process.env.CI ? '100%' : '50%',
  retries: 0,
  // No journey waits real seconds; these only leave room for a busy machine.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  globalTimeout: 40 * 60_000,
  reporter: 'dot',
  use: {
    // A tap that can't be made fails on its own, with its reason, before the whole journey does.
    actionTimeout: 20_000,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId,
    serviceWorkers: 'block',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
