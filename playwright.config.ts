import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${process.pid}`,
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  workers: availableParallelism(),
  retries: 0,
  timeout: 30_000,
  globalTimeout: 40 * 60_000,
  reporter: 'dot',
  use: {
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    serviceWorkers: 'block',
    trace: process.env.CI ? 'off' : 'retain-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
