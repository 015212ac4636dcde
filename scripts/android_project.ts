// Creates the Android project: Capacitor's template, with our permissions, native plug-ins, icons and settings.
import { execFileSync } from 'node:child_process'
import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const template = createRequire(import.meta.url)
  .resolve('@capacitor/cli/package.json')
  .replace('package.json', 'assets/android-template.tar.gz')
const { appId, appName } = JSON.parse(readFileSync('capacitor.config.json', 'utf8'))
const { version } = JSON.parse(readFileSync('package.json', 'utf8'))

const permissions = [
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  'CAMERA',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_MEDIA_PLAYBACK',
  'FOREGROUND_SERVICE_MICROPHONE',
  'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
  'READ_EXTERNAL_STORAGE',
  'READ_MEDIA_AUDIO',
  'RECORD_AUDIO',
  'WAKE_LOCK',
]
  .map((name) => `    <uses-permission android:name="android.permission.${name}" />\n`)
  .concat('    <uses-permission android:name="android.permission.BLUETOOTH" android:maxSdkVersion="30" />\n') // headsets
  .join('')
/**
 * Hardware that the permissions would make compulsory. These lines make it optional, so that app stores offer the
 * application to phones without it.
 */
const hardware = [
  'bluetooth',
  'camera',
  'camera.autofocus',
  'location',
  'location.gps',
  'location.network',
  'microphone',
]
  .map((name) => `    <uses-feature android:name="android.hardware.${name}" android:required="false" />\n`)
  .join('')

const foregroundService = 'io.capawesome.capacitorjs.plugins.foregroundservice'
const service = `
        <receiver android:name="${foregroundService}.NotificationActionBroadcastReceiver" />
        <service android:name="${foregroundService}.AndroidForegroundService"
            android:foregroundServiceType="microphone|mediaPlayback" android:stopWithTask="true" />
`
const links = `
            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="vomo" />
            </intent-filter>
`
const microphone = `<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="24dp" android:height="24dp" android:viewportWidth="24" android:viewportHeight="24">
    <path android:fillColor="#fff"
        android:pathData="M12,15a4,4 0,0 0,4 -4V6a4,4 0,0 0,-8 0v5a4,4 0,0 0,4 4zM18,11a6,6 0,0 1,-12 0H4a8,8 0,0 0,7 7.9V22h2v-3.1A8,8 0,0 0,20 11z" />
</vector>
`
/** Phones cut their own icon shape out of the middle two thirds of the picture. */
const icon = `<adaptive-icon xmlns:android="http://schemas.android.com/apk/res/android">
    <background android:drawable="@color/ic_launcher_background" />
    <foreground><inset android:drawable="@mipmap/ic_launcher_foreground" android:inset="16%" /></foreground>
</adaptive-icon>
`

const imports = `import android.content.Intent;
import android.webkit.RenderProcessGoneDetail;
import android.webkit.WebView;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.WebViewListener;`
const activity = (plugins: readonly string[]) => `{

    @Override
    protected void load() {
${plugins.map((name) => `        registerPlugin(${name}.class);\n`).join('')}        super.load();
        // Ignores the phone's font size, since all texts scale with the screen's width.
        getBridge().getWebView().getSettings().setTextZoom(100);
        getBridge().addWebViewListener(new WebViewListener() {
            /** Android may end the web view to free memory. Without this, the application would crash. */
            @Override
            public boolean onRenderProcessGone(WebView view, RenderProcessGoneDetail detail) {
                stopService(new Intent().setClassName(MainActivity.this, "${foregroundService}.AndroidForegroundService"));
                if (hasWindowFocus()) recreate();
                else finish();
                return true;
            }
        });
    }
}`

/**
 * Creates the project in a folder. If there is one already, its files are replaced, but files that others have added are
 * kept. With `allowsHttp`, the package may also connect to servers without TLS.
 */
export function makeProject(folder: string, { allowsHttp = false } = {}): void {
  const fresh = mkdtempSync(join(tmpdir(), 'vomo-android-'))
  createProject(fresh, allowsHttp)
  const files = readdirSync(fresh, { recursive: true, encoding: 'utf8' }).filter((file) =>
    statSync(join(fresh, file)).isFile(),
  )
  // The list tells the next run which files it may delete, for example those of a plug-in that is gone by then.
  const list = join(folder, 'created_files.json')
  const old: string[] = existsSync(list) ? JSON.parse(readFileSync(list, 'utf8')) : []
  for (const file of old) rmSync(join(folder, file), { force: true })
  cpSync(fresh, folder, { recursive: true })
  writeFileSync(list, JSON.stringify(files, null, 2))
  rmSync(fresh, { recursive: true })
}

/** Creates the project in an empty folder. */
function createProject(folder: string, allowsHttp: boolean): void {
  const main = join(folder, 'app/src/main')
  const code = join(main, 'java', ...appId.split('.'))
  const resources = join(main, 'res')

  /** Replaces texts in a file. Throws if it doesn't contain them, as the template may change with a new version. */
  function edit(file: string, ...changes: [from: string, to: string][]): void {
    let text = readFileSync(file, 'utf8')
    for (const [from, to] of changes) {
      if (!text.includes(from)) throw new Error(`The template has changed: ${file} doesn't contain ${from}`)
      text = text.replaceAll(from, () => to)
    }
    writeFileSync(file, text)
  }

  mkdirSync(code, { recursive: true })
  execFileSync('tar', ['-xzf', '-'], { cwd: folder, input: readFileSync(template) })

  const example = join(main, 'java/com/getcapacitor')
  copyFileSync(join(example, 'myapp/MainActivity.java'), join(code, 'MainActivity.java'))
  rmSync(example, { recursive: true })
  const plugins = readdirSync('scripts/phone')
  for (const plugin of plugins) copyFileSync(`scripts/phone/${plugin}`, join(code, plugin))
  edit(
    join(code, 'MainActivity.java'),
    ['com.getcapacitor.myapp', appId],
    ['import com.getcapacitor.BridgeActivity;', imports],
    ['{}', activity(plugins.map((file) => file.replace('.java', '')))],
  )

  edit(
    join(main, 'AndroidManifest.xml'),
    ['<manifest ', '<manifest xmlns:tools="http://schemas.android.com/tools" '],
    [
      'android:allowBackup="true"',
      // The plug-in for campaigns sets "true". Without `tools:replace`, this conflict would stop the build.
      `android:allowBackup="false" tools:replace="android:allowBackup"${allowsHttp ? ' android:usesCleartextTraffic="true"' : ''}`,
    ],
    [
      'android:launchMode=',
      'android:screenOrientation="portrait"\n            android:windowSoftInputMode="adjustResize"\n            android:launchMode=',
    ],
    ['        </activity>', `${links}        </activity>`],
    ['    </application>', `${service}    </application>`],
    ['</manifest>', `${permissions}${hardware}</manifest>`],
  )

  // Adds the build's id to crash reports. This only works if the project has a google-services.json.
  const [services, crashes] = [
    "'com.google.gms:google-services",
    "'com.google.firebase:firebase-crashlytics-gradle:2.9.9'",
  ]
  edit(join(folder, 'build.gradle'), [`classpath ${services}`, `classpath ${crashes}\n        classpath ${services}`])
  const applied = "apply plugin: 'com.google.gms.google-services'"
  edit(
    join(folder, 'app/build.gradle'),
    [applied, `${applied}\n        apply plugin: 'com.google.firebase.crashlytics'`],
    ['dependencies {', "dependencies {\n    implementation 'com.squareup.okhttp3:okhttp:4.12.0'"], // as in other plug-ins
    ['"com.getcapacitor.myapp"', `"${appId}"`],
    ['"com.getcapacitor.app"', `"${appId}"`],
    ['versionCode 1\n', `versionCode ${Math.floor(Date.now() / 60_000)}\n`], // must rise for the store
    ['versionName "1.0"', `versionName "${version}"`],
  )

  edit(join(resources, 'values/strings.xml'), ['My App', appName], ['com.getcapacitor.myapp', appId])
  edit(
    join(resources, 'values/styles.xml'),
    // Until the start picture is loaded, the phone shows the icon on the same background colour.
    [
      '<item name="android:background">@drawable/splash</item>',
      '<item name="windowSplashScreenBackground">#1c120c</item>',
    ],
    // This colour is visible behind the phone's bars, as older web views don't extend there.
    [
      '<item name="android:background">@null</item>',
      '<item name="android:background">@null</item>\n        <item name="android:windowBackground">@color/ground</item>',
    ],
  )
  const grounds = '<color name="ground">#1c120c</color>\n    <color name="ic_launcher_background">#B5461F</color>'
  edit(join(resources, 'values/ic_launcher_background.xml'), [
    '<color name="ic_launcher_background">#FFFFFF</color>',
    grounds,
  ])
  for (const name of readdirSync(resources)) rmSync(join(resources, name, 'splash.png'), { force: true })
  writeFileSync(join(resources, 'drawable/ic_notification.xml'), microphone)

  // One large icon is enough for all screens.
  for (const name of readdirSync(resources))
    if (/^mipmap-.*dpi$/.test(name)) rmSync(join(resources, name), { recursive: true })
  mkdirSync(join(resources, 'mipmap-xxxhdpi'))
  for (const name of ['ic_launcher', 'ic_launcher_round', 'ic_launcher_foreground'])
    copyFileSync('public/assets/images/appicon.webp', join(resources, `mipmap-xxxhdpi/${name}.webp`))
  for (const name of ['ic_launcher', 'ic_launcher_round'])
    writeFileSync(join(resources, `mipmap-anydpi-v26/${name}.xml`), icon)
}
