// The commands of package.json. They also install the packages, so this file must not import any.
import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs'
import * as util from 'node:util' // old versions lack `parseEnv`: importing it by name would hide the message below
import { findChromium } from './find_chromium.mjs'

const changed = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)

/** Programs of the installed packages. */
const programs = {
  biome: '@biomejs/biome/bin/biome',
  tsc: 'typescript/bin/tsc',
  tsx: 'tsx/dist/cli.mjs',
  vite: 'vite/bin/vite.js',
  vitest: 'vitest/vitest.mjs',
}

const command = (program, ...args) => [
  process.execPath,
  [`node_modules/${programs[program]}`, ...args],
  { stdio: 'inherit' },
]

/** Runs a program. If it fails, this process ends with the same exit code. */
function run(...given) {
  const { status } = spawnSync(...command(...given))
  if (status !== 0) process.exit(status ?? 1) // null if it was killed
}

/** Returns whether all packages are installed, except for the optional ones, which depend on the system. */
function isInstalled() {
  if (changed('package-lock.json') > changed('node_modules/.package-lock.json')) return false
  const { packages } = JSON.parse(readFileSync('package-lock.json', 'utf8'))
  return Object.keys(packages).every((folder) => packages[folder].optional || existsSync(`./${folder}/package.json`))
}

async function install() {
  if (isInstalled()) return
  console.log('Installing packages, which needs a network …')
  // `include` installs the tools even if the user's settings exclude them. By default, npm tries for minutes without a
  // network.
  const options = ['--include=dev', '--include=optional', '--fetch-retry-mintimeout=1000', '--no-audit', '--no-fund']
  const isWindows = process.platform === 'win32'
  const npm = spawn('npm', ['ci', '--loglevel=error', ...options], { stdio: 'inherit', shell: isWindows })
  process.once('SIGINT', () => {
    npm.kill('SIGKILL') // otherwise it continues for a while, and disturbs the next installation
    process.exit(130)
  })
  const [status] = await once(npm, 'close')
  if (status !== 0) process.exit(status ?? 1) // null if it was killed
}

/** Returns whether Chromium is available. If it is missing, this installs it where `apt-get` and root rights are. */
function hasBrowser() {
  if (!findChromium() && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    const install = 'DEBIAN_FRONTEND=noninteractive apt-get install -y -qq'
    const either = `${install} chromium-headless-shell >/dev/null || ${install} chromium >/dev/null`
    spawnSync('sh', ['-c', `apt-get update -qq && (${either})`], { stdio: 'inherit' })
  }
  return Boolean(findChromium())
}

function needBrowser() {
  if (hasBrowser()) return
  console.error('This needs Chromium or Chrome: install it, or set CHROMIUM to its path.')
  process.exit(1)
}

/** Loads the settings of the deployment. Only builds for its users need them; the others use the local servers. */
function useDeployment() {
  if (!existsSync('.env.local')) return
  const [known, own] = ['.env', '.env.local'].map((file) => util.parseEnv(readFileSync(file, 'utf8')))
  const unknown = Object.keys(own).filter((name) => !(name in known))
  if (unknown.length) {
    console.error(`.env.local sets ${unknown.join(', ')}, which .env doesn't know.`)
    process.exit(1)
  }
  process.env = { ...own, ...process.env }
}

/** The folder from which the local servers load the application. */
const served = 'peer/dist'
const DAY = 86_400_000

/**
 * Builds the application for the local servers. If they are running, they serve the new build at once, and no file is
 * ever missing. Code of the last day is kept, since windows that are open may still load it.
 */
function build() {
  const fresh = `${served}/${process.pid}`
  run('vite', 'build', '--logLevel', 'warn', '--outDir', fresh)
  mkdirSync(`${served}/code`, { recursive: true })
  const code = readdirSync(`${fresh}/code`).map((file) => `code/${file}`)
  for (const file of [...code, 'index.html']) renameSync(`${fresh}/${file}`, `${served}/${file}`)
  rmSync(fresh, { recursive: true })
  for (const folder of [`${served}/code`, 'e2e/dist/e2e/code'])
    for (const file of existsSync(folder) ? readdirSync(folder) : [])
      if (changed(`${folder}/${file}`) < Date.now() - DAY) rmSync(`${folder}/${file}`, { force: true })
}

const commands = {
  build(...args) {
    useDeployment()
    run('vite', 'build', ...args)
  },
  async start() {
    build()
    await import('tsx') // lets this process run TypeScript
    await import('../peer/main.ts')
  },
  dev() {
    const port = '5173'
    const vite = spawn(...command('vite', '--port', port, '--strictPort'))
    const peer = spawn(...command('tsx', 'watch', 'peer/main.ts', `http://localhost:${port}`))
    // If the port is taken, Vite exits. The peer must end, too: the address that it prints would belong to another
    // program.
    vite.on('exit', () => peer.kill())
    peer.on('exit', () => vite.kill())
  },
  bench() {
    needBrowser()
    build()
    for (const file of readdirSync('bench')) if (/^\w+\.ts$/.test(file)) run('tsx', `bench/${file}`)
  },
  look(...args) {
    needBrowser()
    build()
    run('tsx', 'e2e/look.ts', ...args)
  },
  android(...args) {
    if (Number.parseInt(process.versions.node, 10) < 22) {
      console.error('`npm run android` needs Node 22 or newer, since Capacitor does.')
      process.exit(1)
    }
    useDeployment()
    run('vite', 'build', '--logLevel', 'warn')
    run('tsx', 'scripts/android.ts', ...args)
  },
  /** Runs all checks and tests, or only the tests in some files. Without Chromium, skips browser tests, then fails. */
  test(...files) {
    const projects = hasBrowser() ? [] : ['--project', 'unit', '--passWithNoTests']
    if (!files.length) {
      run('tsc')
      run('biome', 'check', '--error-on-warnings', '.')
    }
    build()
    run('vitest', 'run', ...projects, ...files)
    if (projects.length) console.error('The browser tests were skipped.')
    needBrowser()
  },
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 13)) {
  console.error(`Vomo needs Node 20.19+ or 22.13+. This is ${process.versions.node}.`)
  process.exit(1)
}
delete process.env.NODE_ENV // each tool sets its own. With "production", which containers have, tests would fail
await install()
const [, , name, ...args] = process.argv
commands[name](...args)
