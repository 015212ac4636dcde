// Creates the Android project from the last build. Given an address, the package loads the application from there.
import { execFileSync } from 'node:child_process'
import { readFileSync, writeFileSync } from 'node:fs'
import { setting } from '../settings'
import { makeProject } from './android_project'

const [, , server] = process.argv
makeProject('android', { allowsHttp: server?.startsWith('http:') })
execFileSync(process.execPath, ['node_modules/@capacitor/cli/bin/capacitor', 'sync', 'android'], { stdio: 'inherit' })
if (server) {
  const file = 'android/app/src/main/assets/capacitor.config.json'
  const config = JSON.parse(readFileSync(file, 'utf8'))
  writeFileSync(file, JSON.stringify({ ...config, server: { url: server, cleartext: true } }))
}
console.log(
  'The project is in android/: open it in Android Studio, or run ./gradlew assembleDebug there with an Android SDK.',
)
if (!server && !setting('WEB_HOST'))
  console.log('The application has no server yet: set WEB_HOST in .env.local, and run this again.')
