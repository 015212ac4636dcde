import { createHash } from 'node:crypto'
import { appendFileSync, readdirSync, readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import project from './package.json' with { type: 'json' }
import { setting } from './settings.ts'

process.env.TZ = 'UTC' // tests need the same time zone on every machine

const peer = `http://127.0.0.1:${setting('PEER_PORT')}`

/**
 * Adds the licences that Vite's own list lacks: those of the pictures, and of packages that are only imported by CSS
 * (fonts), by a worker, or by the Android project.
 */
const otherLicenses: Plugin = {
  name: 'other-licenses',
  apply: 'build',
  writeBundle({ dir }) {
    const list = join(dir!, 'licenses.md')
    const listed = readFileSync(list, 'utf8')
    for (const name of Object.keys(project.dependencies).filter((name) => !listed.includes(`\n## ${name} - `))) {
      const folder = join(import.meta.dirname, 'node_modules', name)
      const file = readdirSync(folder).find((file) => /^licen[cs]e/i.test(file))
      appendFileSync(list, `\n## ${name}\n\n${file ? readFileSync(join(folder, file), 'utf8') : ''}`)
    }
    appendFileSync(list, `\n${readFileSync(join(import.meta.dirname, 'art/licenses.md'), 'utf8')}`)
  },
}

/**
 * The Content Security Policy of built pages. It is a tag in the page, not a header, so it contains the hashes of the
 * inline scripts and works on every server. Workers that are loaded from a file are exempt. `libpag` runs in one, as it
 * creates functions from text.
 */
const policy = {
  'default-src': "'none'",
  'script-src': "'self' 'wasm-unsafe-eval'",
  'style-src': "'self' 'unsafe-inline'",
  'img-src': '* blob: data:',
  'media-src': '* blob:',
  'font-src': "'self'",
  'connect-src': '* ws: wss: blob: data:',
  'worker-src': "'self' blob:",
  'frame-src': '*',
  'base-uri': "'self'",
  'form-action': "'none'",
}
const securityPolicy: Plugin = {
  name: 'security-policy',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html) {
      const hashes = [...html.matchAll(/<script>(.*?)<\/script>/gs)].map(
        ([, script]) => ` 'sha256-${createHash('sha256').update(script!).digest('base64')}'`,
      )
      const rules = Object.entries(policy).map(([name, sources]) => `${name} ${sources}`)
      const content = rules.join('; ').replace("script-src 'self'", `$&${hashes.join('')}`)
      return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
    },
  },
}

export default defineConfig(({ command }) => {
  const settings = {
    WEB_HOST: setting('WEB_HOST') || (command === 'serve' ? peer : ''),
    SIGN_SECRET: setting('SIGN_SECRET'),
    AGORA_APP_ID: setting('AGORA_APP_ID'),
    APPSFLYER_DEV_KEY: setting('APPSFLYER_DEV_KEY'),
    GOOGLE_CLIENT_ID: setting('GOOGLE_CLIENT_ID'),
    PICTURE_HOSTS: setting('PICTURE_HOSTS'),
    PAGE_HOSTS: setting('PAGE_HOSTS'),
    TOKEN_GAMES: setting('TOKEN_GAMES'),
    TICKET_GAMES: setting('TICKET_GAMES'),
    CASHIERS: setting('CASHIERS'),
    SUPPORT_CHATS: setting('SUPPORT_CHATS'),
    WEB_CASHIERS: setting('WEB_CASHIERS'),
    MAP_TILES: setting('MAP_TILES'),
    MAP_CREDIT: setting('MAP_CREDIT'),
    MAP_HOST: setting('MAP_HOST'),
    MAP_KEY: setting('MAP_KEY'),
    SUPPORT_MAIL: setting('SUPPORT_MAIL'),
    PING_HOSTS: setting('PING_HOSTS'),
  }
  return {
    plugins: [react(), tailwindcss(), otherLicenses, securityPolicy],
    resolve: { alias: { '#': join(import.meta.dirname, 'src') } },
    define: Object.fromEntries(
      Object.entries(settings).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)]),
    ),
    build: {
      assetsDir: 'code',
      license: { fileName: 'licenses.md' }, // most libraries require this list
      target: ['chrome111', 'safari16.4', 'firefox128'],
      // The files that most pages import are requested together with a page, not after it. A list of all imports would
      // make the first file larger.
      modulePreload: {
        polyfill: false,
        resolveDependencies: (_, files) => files.filter((file) => /(login|kit)-/.test(file)),
      },
      chunkSizeWarningLimit: 2000,
      rolldownOptions: {
        checks: { bundlerTimings: false, ineffectiveDynamicImport: false }, // `codeSplitting` decides about the files
        output: {
          codeSplitting: {
            // A module belongs to the first group that matches it, together with its imports.
            groups: [
              { name: 'start', test: /src.main\.tsx|vomo_app_starter_page|tab_index/ }, // for the first screen
              { name: 'home_page', test: /vomo_main_page/ }, // loaded while the server checks the login
              { name: (id) => /banner_strip|play_effect|picture_film/.exec(id)?.[0] ?? null }, // used by the home page
              { name: 'login', test: /vomo_login_page\.tsx|vomo_app_flyer_manager/ },
              // Loaded right after the home page: services and messages, the other tabs, and rooms.
              { name: 'ahead', test: /pages.main.main\.ts|unread_messages|open_saved_links|vomo_message_page/ },
              { name: 'tabs', test: /vomo_(old_home|me)_page/ },
              { name: 'live_room', test: /vomo_voice_room_page|voice_room_controller/ },
              // Pages that users often open next have small files of their own, which load fast in a slow network. The
              // others have one file for each folder, and `kit` for what several of them import.
              { name: (id) => /vomo_(search|app_rank|game|enter_phone)_page/.exec(id)?.[0] ?? null },
              { name: 'kit', test: /src/, minShareCount: 2, includeDependenciesRecursively: false },
              {
                name: (id) => /src.pages.(?:main.sub_pages.)?(?!login)(\w+)/.exec(id)?.[1] ?? null,
                includeDependenciesRecursively: false,
              },
            ],
          },
        },
      },
    },
    test: {
      reporters: ['default', './scripts/count_reporter.ts'],
      // A cancelled task rejects with this error, even if nobody waits for it. The application ignores it, too.
      onUnhandledError: ({ name }) => name !== 'CancelledError',
      // All except `setImmediate`: `fetch` of Node 22 and newer needs the real one.
      fakeTimers: {
        toFake: [
          'Date',
          'performance',
          'setTimeout',
          'clearTimeout',
          'setInterval',
          'clearInterval',
          'requestAnimationFrame',
          'cancelAnimationFrame',
          'requestIdleCallback',
          'cancelIdleCallback',
        ],
      },
      retry: setting('CI') ? 2 : 0, // tests may time out on a busy machine
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            include: ['{src,peer}/**/*.test.{ts,tsx}'],
            pool: 'threads',
            // Node 25 and newer have a `localStorage` that doesn't work, and that would replace the one of the tests.
            execArgv: 'localStorage' in globalThis ? ['--no-experimental-webstorage'] : [],
          },
        },
        {
          extends: true,
          test: {
            name: 'browser',
            include: ['e2e/**/*.test.ts'],
            globalSetup: './e2e/kit/pages.ts',
            testTimeout: 120_000, // for machines with two slow cores
            hookTimeout: 120_000,
            expect: { poll: { timeout: 15_000 } },
            maxWorkers: Math.min(6, availableParallelism()), // each worker starts a browser
            sequence: { groupOrder: 1 },
          },
        },
      ],
    },
  }
})
