import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { contentFiles } from './build/contentFiles.ts'
import { drawnPictures } from './build/drawnPictures.ts'
import { iconSheet } from './build/iconSheet.ts'

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** The deployment whose record in `settings/` the build carries. */
const deployment = process.env.DEPLOYMENT ?? 'sandbox'

export default defineConfig(({ mode }) => ({
  // The content is opened from a folder on the phone, so nothing may rely on a server's root.
  base: './',
  cacheDir: '.cache/vite',
  resolve: {
    alias: {
      '@settings': here(`./settings/${deployment}.ts`),
      '@': here('./src'),
    },
  },
  plugins: [vue(), iconSheet(), drawnPictures(), contentFiles(deployment)],
  build: {
    target: 'chrome93',
    // Charts and PDF files come when they are needed.
    chunkSizeWarningLimit: 1000,
    // The walks use the desk too; a phone gets the app alone.
    rolldownOptions: {
      checks: { pluginTimings: false },
      onLog(level, log, tell) {
        // The debug console evaluates what is typed into it.
        if (log.code !== 'EVAL' || !log.id?.includes('eruda')) tell(level, log)
      },
      input:
        mode === 'walks'
          ? ['index.html', 'sandbox/desk/index.html', 'sandbox/widgets/index.html', 'sandbox/map/index.html']
          : ['index.html'],
    },
  },
  test: {
    include: ['{src,sandbox,build}/**/*.test.ts'],
    environment: 'happy-dom',
    setupFiles: ['build/settledImports.ts'],
    // Every request writes a console line, which is of use only beside a failed test.
    silent: 'passed-only',
    // A busy machine takes long to load the map.
    hookTimeout: 60_000,
    testTimeout: 20_000,
  },
}))
