import { defineConfig } from '@playwright/test'
import { findBrowser } from './scripts/browser.mjs'

// The sandbox runs in the walks' process, and lives in the same time zone as the phone.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'walks',
  testMatch: '**/*.walk.ts',
  globalSetup: './walks/support/build.ts',
  fullyParallel: true,
  // An errand through several roles is long, and a busy machine makes it longer.
  timeout: 120_000,
  expect: { timeout: 15_000 },
  forbidOnly: Boolean(process.env.CI),
  // A loaded machine may drop a tap; a real fault fails twice.
  retries: process.env.CI ? 1 : 0,
  workers: process.env.CI ? 6 : undefined,
  reporter: process.env.CI ? 'list' : [['list']],
  use: {
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findBrowser(),
      args: ['--disable-background-networking', '--disable-component-update', '--disable-sync', '--no-first-run'],
    },
  },
})
