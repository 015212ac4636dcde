// The commands of package.json. They run on a fresh machine, so nothing here needs a package.
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'

const changed = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)
const shell = process.platform === 'win32'

/** Runs a program of a package, or ends with its exit code. */
function run(program, ...args) {
  const { status } = spawnSync('npx', ['--no-install', program, ...args], { stdio: 'inherit', shell })
  if (status !== 0) process.exit(status ?? 1) // none when it was killed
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

/** Whether there is a Chromium: of the CHROMIUM setting, on PATH, or by now from the system's package manager. */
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

const commands = {
  start() {
    run('vite', 'build', '--logLevel', 'error')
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
    run('vite', 'build', '--logLevel', 'error')
    for (const file of readdirSync('bench')) if (/^\w+\.ts$/.test(file)) run('tsx', `bench/${file}`)
  },
  look(...args) {
    needBrowser()
    run('vite', 'build', '--logLevel', 'error')
    run('tsx', 'e2e/look.ts', ...args)
  },
  android(...args) {
    if (Number.parseInt(process.versions.node, 10) < 22) {
      console.error('`npm run android` needs Node 22 or newer, since Capacitor does.')
      process.exit(1)
    }
    run('vite', 'build', '--logLevel', 'error')
    run('tsx', 'scripts/android.ts', ...args)
  },
  /** Everything, or only the tests of some files. Without a Chromium, at least what needs none. */
  test(...files) {
    const projects = hasBrowser() ? [] : ['--project', 'unit', '--passWithNoTests']
    if (!files.length) {
      run('tsc')
      run('biome', 'check', '--error-on-warnings', '.')
    }
    run('vite', 'build', '--logLevel', 'error')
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
