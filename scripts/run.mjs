// The commands of package.json. They run on a fresh machine, so nothing here needs a package.
import { execFileSync, spawn, spawnSync } from 'node:child_process'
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
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { stdio: 'inherit', shell })
}

/** Browser tests need a Chromium: of the CHROMIUM setting, on PATH, or from the system's package manager. */
function installBrowser() {
  const isThere = () =>
    process.env.CHROMIUM ||
    ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome'].some(
      (name) => !spawnSync('which', [name]).status,
    )
  if (isThere()) return
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …')
    const install = 'DEBIAN_FRONTEND=noninteractive apt-get install -y -qq'
    const either = `${install} chromium-headless-shell >/dev/null || ${install} chromium >/dev/null`
    spawnSync('sh', ['-c', `apt-get update -qq && (${either})`], { stdio: 'inherit' })
  }
  if (isThere()) return
  console.error('The browser tests need Chromium: install it, or set CHROMIUM to its path.')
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
    installBrowser()
    run('vite', 'build', '--logLevel', 'error')
    for (const file of readdirSync('bench')) if (/^\w+\.ts$/.test(file)) run('tsx', `bench/${file}`)
  },
  look(...args) {
    installBrowser()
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
  /** Everything, or only the tests of some files. */
  test(...files) {
    installBrowser()
    if (!files.length) {
      run('tsc')
      run('biome', 'check', '--error-on-warnings', '.')
    }
    run('vite', 'build', '--logLevel', 'error')
    run('vitest', 'run', ...files)
  },
}

install()
const [, , command, ...args] = process.argv
commands[command](...args)
