// Makes the Android project from Capacitor's own template, with what the application needs of the phone.
import { execFileSync } from 'node:child_process'
import { copyFileSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { setting } from '../settings'

const permissions = [
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  'CAMERA',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_MICROPHONE',
  'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
  'READ_EXTERNAL_STORAGE',
  'READ_MEDIA_AUDIO',
  'RECORD_AUDIO',
  'WAKE_LOCK',
]
const foregroundService = 'io.capawesome.capacitorjs.plugins.foregroundservice'
const service = `
        <receiver android:name="${foregroundService}.NotificationActionBroadcastReceiver" />
        <service android:name="${foregroundService}.AndroidForegroundService" android:foregroundServiceType="microphone" />
`
const microphone = `<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="24dp" android:height="24dp" android:viewportWidth="24" android:viewportHeight="24">
    <path android:fillColor="#fff"
        android:pathData="M12,15a4,4 0,0 0,4 -4V6a4,4 0,0 0,-8 0v5a4,4 0,0 0,4 4zM18,11a6,6 0,0 1,-12 0H4a8,8 0,0 0,7 7.9V22h2v-3.1A8,8 0,0 0,20 11z" />
</vector>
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

/** Puts a text in place of one that the template must hold. */
function edit(file: string, ...changes: [from: string, to: string][]): void {
  let text = readFileSync(file, 'utf8')
  for (const [from, to] of changes) {
    if (!text.includes(from)) throw new Error(`The template has changed: ${file} is without ${from}`)
    text = text.replace(from, () => to)
  }
  writeFileSync(file, text)
}

if (!existsSync('android')) {
  capacitor('add')
  const uses = permissions.map((name) => `    <uses-permission android:name="android.permission.${name}" />\n`).join('')
  edit(
    `${main}/AndroidManifest.xml`,
    ['android:launchMode=', 'android:screenOrientation="portrait"\n            android:launchMode='],
    ['        </activity>', `${links}        </activity>`],
    ['    </application>', `${service}    </application>`],
    ['</manifest>', `${uses}</manifest>`],
  )

  const plugins = readdirSync('scripts/phone').map((file) => file.replace('.java', ''))
  // Texts keep their size, whatever the phone's own font size is: the layout scales with the screen.
  edit(`${main}/java/com/vomo/MainActivity.java`, [
    '{}',
    `{

    @Override
    protected void load() {
${plugins.map((name) => `        registerPlugin(${name}.class);\n`).join('')}        super.load();
        getBridge().getWebView().getSettings().setTextZoom(100);
    }
}`,
  ])

  for (const plugin of readdirSync('scripts/phone'))
    copyFileSync(`scripts/phone/${plugin}`, `${main}/java/com/vomo/${plugin}`)

  // Crash reports need to know the build, once the project has its google-services.json.
  const [services, crashes] = [
    "'com.google.gms:google-services",
    "'com.google.firebase:firebase-crashlytics-gradle:2.9.9'",
  ]
  edit('android/build.gradle', [`classpath ${services}`, `classpath ${crashes}\n        classpath ${services}`])
  const applied = "apply plugin: 'com.google.gms.google-services'"
  edit('android/app/build.gradle', [applied, `${applied}\n        apply plugin: 'com.google.firebase.crashlytics'`])

  // The phone shows the icon on the ground of the start picture until that is there.
  edit(`${main}/res/values/styles.xml`, [
    '<item name="android:background">@drawable/splash</item>',
    '<item name="windowSplashScreenBackground">#1c120c</item>',
  ])
  for (const folder of readdirSync(`${main}/res`)) rmSync(`${main}/res/${folder}/splash.png`, { force: true })
  writeFileSync(`${main}/res/drawable/ic_notification.xml`, microphone)

  // One large icon serves every screen.
  for (const folder of readdirSync(`${main}/res`))
    if (folder.startsWith('mipmap')) rmSync(`${main}/res/${folder}`, { recursive: true })
  mkdirSync(`${main}/res/mipmap-xxxhdpi`)
  for (const name of ['ic_launcher', 'ic_launcher_round', 'ic_launcher_foreground'])
    copyFileSync('public/assets/images/appicon.webp', `${main}/res/mipmap-xxxhdpi/${name}.webp`)
}
capacitor('sync')
console.log(
  'The project is in android/: open it in Android Studio, or run ./gradlew assembleDebug there with an Android SDK.',
)
if (!setting('WEB_HOST')) console.log('It finds no server yet: set WEB_HOST in .env.local, and run this again.')
