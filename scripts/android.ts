// Makes the Android project from Capacitor's own template, with what the application needs of the phone.
import { execFileSync } from 'node:child_process'
import { copyFileSync, existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'

const permissions = [
  'CAMERA',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_MICROPHONE',
  'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
  'RECORD_AUDIO',
  'WAKE_LOCK',
]
const foregroundService = 'io.capawesome.capacitorjs.plugins.foregroundservice'
const service = `
        <receiver android:name="${foregroundService}.NotificationActionBroadcastReceiver" />
        <service android:name="${foregroundService}.AndroidForegroundService" android:foregroundServiceType="microphone" />
`
const links = `
            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="vomo" />
            </intent-filter>
`

const capacitor = (command: string) =>
  execFileSync('npx', ['--no-install', 'cap', command, 'android'], { stdio: 'inherit' })

const main = 'android/app/src/main'
if (!existsSync('android')) {
  capacitor('add')
  const manifest = readFileSync(`${main}/AndroidManifest.xml`, 'utf8')
    .replace('android:launchMode=', 'android:screenOrientation="portrait"\n            android:launchMode=')
    .replace('        </activity>', `${links}        </activity>`)
    .replace('    </application>', `${service}    </application>`)
    .replace(
      '</manifest>',
      `${permissions.map((name) => `    <uses-permission android:name="android.permission.${name}" />\n`).join('')}</manifest>`,
    )
  writeFileSync(`${main}/AndroidManifest.xml`, manifest)

  // Texts keep their size, whatever the phone's own font size is: the layout scales with the screen.
  const activity = `${main}/java/com/vomo/MainActivity.java`
  const fixedTextSize = `{

    @Override
    protected void load() {
        super.load();
        getBridge().getWebView().getSettings().setTextZoom(100);
    }
}`
  writeFileSync(activity, readFileSync(activity, 'utf8').replace('{}', fixedTextSize))

  // One large icon serves every screen.
  for (const folder of readdirSync(`${main}/res`))
    if (folder.startsWith('mipmap')) rmSync(`${main}/res/${folder}`, { recursive: true })
  execFileSync('mkdir', [`${main}/res/mipmap-xxxhdpi`])
  for (const name of ['ic_launcher', 'ic_launcher_round', 'ic_launcher_foreground'])
    copyFileSync('public/assets/images/appicon.webp', `${main}/res/mipmap-xxxhdpi/${name}.webp`)
}
capacitor('sync')
console.log(
  'The project is in android/: open it in Android Studio, or run ./gradlew assembleDebug there with an Android SDK.',
)
