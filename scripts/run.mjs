// The commands of package.json. They also install the packages, so this file must not import any.
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs'
import { parseEnv } from 'node:util'

const changed = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)
const shell = process.platform === 'win32'

/** Runs a program of an installed package. If it fails, this process ends with the same exit code. */
function run(program, ...args) {
  const { status } = spawnSync('npx', ['--no-install', program, ...args], { stdio: 'inherit', shell })
  if (status !== 0) process.exit(status ?? 1) // null if it was killed
}

function install() {
  if (changed('package-lock.json') <= changed('node_modules/.package-lock.json')) return
  console.log('Installing packages, which needs a network …')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell,
  })
  if (status !== 0) process.exit(status ?? 1)
}

/**
 * Returns whether Chromium is available: by the variable CHROMIUM, or on PATH. If it is missing, this installs it where
 * `apt-get` and root rights are available.
 */
function hasBrowser() {
  const isThere = () =>
    process.env.CHROMIUM ||
    ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome'].some(
      (name) => !spawnSync('which', [name]).status,
    )
  if (isThere()) return true
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    const install = 'DEBIAN_FRONTEND=noninteractive apt-get install -y -qq'
    const either = `${install} chromium-headless-shell >/dev/null || ${install} chromium >/dev/null`
    spawnSync('sh', ['-c', `apt-get update -qq && (${either})`], { stdio: 'inherit' })
  }
  return isThere()
}

function needBrowser() {
  if (hasBrowser()) return
  console.error('This needs Chromium: install it, or set CHROMIUM to its path.')
  process.exit(1)
}

/** Loads the settings of the deployment. Only builds for its users need them; the others use the local servers. */
function useDeployment() {
  if (!existsSync('.env.local')) return
  const [known, own] = ['.env', '.env.local'].map((file) => parseEnv(readFileSync(file, 'utf8')))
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
  run('vite', 'build', '--logLevel', 'error', '--outDir', fresh)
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
  start() {
    build()
    run('tsx', 'peer/main.ts')
  },
  dev() {
    const port = '5173'
    for (const args of [
      ['vite', '--port', port, '--strictPort'],
      ['tsx', 'watch', 'peer/main.ts', `http://localhost:${port}`],
    ])
      spawn('npx', ['--no-install', ...args], { stdio: 'inherit', shell })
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
    run('vite', 'build', '--logLevel', 'error')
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
    needBrowser()
  },
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Vomo needs Node 20.19 or newer. This is ${process.versions.node}.`)
  process.exit(1)
}
install()
const [, , command, ...args] = process.argv
commands[command](...args)
