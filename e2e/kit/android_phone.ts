import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import type { Page } from 'playwright-core'
import { WebSocket } from 'ws'

const bridge = createRequire(import.meta.url)
  .resolve('@capacitor/android/package.json')
  .replace('package.json', 'capacitor/src/main/assets/native-bridge.js')

interface PhoneRequest {
  /** Missing if the request only stores a part of a large body, or is cancelled. */
  readonly url?: string
  readonly method: string
  readonly headers: Record<string, string>
  readonly body?: string
  readonly id: string
}
interface SocketOptions {
  readonly id: string
  readonly url?: string
  readonly protocol?: string
  readonly bytes?: string
}
declare global {
  interface Window {
    /** All calls to plug-ins, such as `App.exitApp {}`. */
    nativeCalls: readonly string[]
    /** Sends a request from outside the browser, as a phone does. CORS doesn't apply to it. */
    sendByPhone(request: PhoneRequest): Promise<readonly { isLast: boolean }[]>
    /** Opens a socket, or sends a message over it. Its events arrive at `hearByPhone`. */
    talkByPhone(options: SocketOptions): Promise<void>
    hearByPhone(id: string, news: { type: string }): void
    /**
     * Triggers an event of a plug-in: `phoneEvent('App.backButton', {})`. Returns false if the application doesn't
     * listen to it yet.
     */
    phoneEvent(name: string, data: object): boolean
  }
}

/** Simulates the phone: answers the calls to plug-ins, and keeps what they store. */
function phone() {
  const store = (kind: string) => ({
    get: (key: string) => localStorage.getItem(`${kind} ${key}`),
    set: (key: string, value: string) => localStorage.setItem(`${kind} ${key}`, value),
    remove: (key: string) => localStorage.removeItem(`${kind} ${key}`),
    keys: () =>
      Object.keys(localStorage)
        .filter((key) => key.startsWith(kind))
        .map((key) => key.slice(kind.length + 1)),
  })
  const [preferences, keyStore] = [store('preferences'), store('key store')]
  preferences.set('is_first_enter_room', 'true') // otherwise the tutorial opens in the first room
  type Method = (options: Record<string, string>) => unknown
  const plugins: Record<string, Record<string, Method>> = {
    Preferences: {
      get: ({ key }) => ({ value: preferences.get(key!) }),
      set: ({ key, value }) => preferences.set(key!, value!),
      remove: ({ key }) => preferences.remove(key!),
      keys: () => ({ keys: preferences.keys() }),
    },
    SecureStorage: {
      internalGetItem: ({ prefixedKey }) => ({ data: keyStore.get(prefixedKey!) }),
      internalSetItem: ({ prefixedKey, data }) => keyStore.set(prefixedKey!, data!),
      internalRemoveItem: ({ prefixedKey }) => ({ success: keyStore.remove(prefixedKey!) === undefined }),
    },
    Network: { getStatus: () => ({ connected: true, connectionType: 'wifi' }) },
    Device: {
      getId: () => ({ identifier: 'id of this phone' }),
      getInfo: () => ({ manufacturer: 'Maker', model: 'Phone 1', osVersion: '13', androidSDKVersion: 33 }),
    },
    App: { exitApp: () => {}, getInfo: () => ({ name: 'Vomo', id: 'com.vomo', version: '2.1.0', build: '210' }) },
    StatusBar: { setOverlaysWebView: () => {}, setStyle: () => {} },
    Keyboard: {},
    PushNotifications: {
      requestPermissions: () => ({ receive: 'granted' }),
      register: () => phoneEvent('PushNotifications.registration', { value: 'token' }),
    },
    QoltSimUtil: { getCountryCodeWithSimInfo: () => ({ value: 'SA' }) },
    VomoMicrophone: { checkPermissions: () => ({ microphone: 'prompt' }) },
    FirebaseCrashlytics: {
      setUserId: () => {},
      recordException: () => {},
      didCrashOnPreviousExecution() {
        throw new Error('This package has no google-services.json')
      },
    },
    FirebaseAnalytics: { setCurrentScreen: () => {} },
    ForegroundService: {
      checkPermissions: () => ({ display: 'granted' }),
      createNotificationChannel: () => {},
      startForegroundService: () => {},
      stopForegroundService: () => {},
    },
    NativePurchases: {
      isBillingSupported: () => ({ isBillingSupported: true }),
      getProducts: ({ productIdentifiers }) => ({
        products: [productIdentifiers!].flat().map((identifier) => ({ identifier })),
      }),
      purchaseProduct: ({ appAccountToken }) => preferences.set('paid', appAccountToken!),
      getPurchases() {
        const order = preferences.get('paid')
        return { purchases: order ? [{ transactionId: `token of ${order}`, purchaseState: '1' }] : [] }
      },
      consumePurchase: () => preferences.remove('paid'),
    },
    VomoScanMusic: {
      permission: () => ({ state: 'granted' }),
      scanMp3Files: () => ({ files: [{ id: 7, name: 'Song.mp3', path: '/sd/Song.mp3', duration: 65_000, size: 1e6 }] }),
    },
    AppsFlyerPlugin: {
      setCustomerUserId: () => {},
      initSDK: () => ({ res: 'ok' }),
      getAppsFlyerUID: () => ({ uid: 'install 1' }),
    },
  }
  const calls: string[] = []
  const sockets = new Map<string, object>()
  const hearByPhone: Window['hearByPhone'] = (id, data) =>
    answer({ ...sockets.get(id), save: data.type !== 'close', success: true, data })
  const listeners: { name: string; reply: object }[] = []
  const answer = (reply: object) => setTimeout(() => androidBridge.onmessage({ data: JSON.stringify(reply) }))
  const androidBridge = {
    onmessage(_: { data: string }) {},
    postMessage(message: string) {
      const { callbackId, pluginId, methodName, options } = JSON.parse(message)
      if (!pluginId || pluginId === 'Console') return
      calls.push(`${pluginId}.${methodName} ${JSON.stringify(options)}`)
      if (methodName === 'addListener') {
        const reply = { callbackId, pluginId, methodName, save: true, success: true }
        listeners.push({ name: `${pluginId}.${options.eventName}`, reply })
        return
      }
      if (pluginId === 'VomoNetwork') {
        const reply = { callbackId, pluginId, methodName }
        if (methodName === 'open') sockets.set(options.id, reply)
        if (methodName === 'open' || methodName === 'say') return void window.talkByPhone(options)
        window.sendByPhone(options).then(
          (pieces) => pieces.forEach((data) => void answer({ ...reply, save: !data.isLast, success: true, data })),
          (error) => answer({ ...reply, save: false, success: false, error: { message: `${error}` } }),
        )
        return
      }
      const reply = { callbackId, pluginId, methodName, save: false }
      try {
        const method = plugins[pluginId]?.[methodName]
        if (!method) throw new Error(`unable to find plugin : ${pluginId}.${methodName}`)
        answer({ ...reply, success: true, data: method(options) })
      } catch (error) {
        answer({ ...reply, success: false, error: { message: `${error}` } })
      }
    },
  }
  const PluginHeaders = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
      { name: 'addListener', rtype: 'callback' },
      { name: 'removeListener', rtype: 'none' },
    ],
  }))
  const phoneEvent = (name: string, data: object) => {
    const heard = listeners.filter((listener) => listener.name === name)
    for (const { reply } of heard) answer({ ...reply, data })
    return heard.length > 0
  }
  Object.assign(window, {
    androidBridge,
    phoneEvent,
    hearByPhone,
    nativeCalls: calls,
    Capacitor: { Plugins: {}, PluginHeaders },
  })
}

const uploads = new Map<string, Buffer>()

async function send({ url, method, headers, body = '', id }: PhoneRequest) {
  const bytesSoFar = Buffer.concat([uploads.get(id) ?? Buffer.of(), Buffer.from(body, 'base64')])
  if (!url) {
    uploads.set(id, bytesSoFar)
    return [{ isLast: true }]
  }
  if (url.startsWith('https://1.1.1.1/')) {
    const found = { Answer: [{ type: 1, data: '127.0.0.1' }] }
    return [{ status: 200, headers: {}, bytes: btoa(JSON.stringify(found)), isLast: true }]
  }
  if (new URL(url).hostname !== '127.0.0.1') throw new Error(`Tests can't access the internet: ${url}`)
  const reply = await fetch(url, { method, headers, ...(method !== 'GET' && { body: bytesSoFar }) })
  const answer = { status: reply.status, headers: Object.fromEntries(reply.headers) }
  const bytes = Buffer.from(await reply.arrayBuffer())
  return [0, 1, 2].map((third) => {
    const [start, end] = [third, third + 1].map((edge) => Math.ceil((edge * bytes.length) / 3))
    return { ...answer, bytes: bytes.subarray(start, end).toString('base64'), isLast: third === 2 }
  })
}

/** Returns the function that opens sockets. The host "hidden.test" can be reached only here, not by the page. */
function startTalking(page: Page) {
  const sockets = new Map<string, WebSocket>()
  return ({ id, url, protocol, bytes }: SocketOptions) => {
    if (!url) return sockets.get(id)?.send(Buffer.from(bytes!, 'base64'))
    const tell = (news: object) =>
      page.evaluate(([id, news]) => window.hearByPhone(id, news as never), [id, news] as const).catch(() => {})
    const socket = new WebSocket(url.replace('wss://hidden.test', 'ws://127.0.0.1'), protocol)
    sockets.set(id, socket)
    socket.on('open', () => tell({ type: 'open' }))
    socket.on('message', (data: Buffer) => tell({ type: 'message', bytes: data.toString('base64') }))
    socket.on('close', (code, reason) => tell({ type: 'close', code, reason: `${reason}` }))
    socket.on('error', () => {}) // a close event follows
    page.on('close', () => socket.terminate())
  }
}

/**
 * Makes a page run as in the Android package, with Capacitor's own bridge and a simulated phone. The page itself can
 * only fetch files of the package, as if the servers allowed no web pages.
 */
export async function beAndroid(page: Page): Promise<void> {
  await page.exposeFunction('sendByPhone', send)
  await page.exposeFunction('talkByPhone', startTalking(page))
  await page.route('**', (route) => {
    const { pathname } = new URL(route.request().url())
    const isAllowed = ['public', 'peer/dist'].some((folder) => existsSync(folder + pathname))
    return route.request().resourceType() !== 'fetch' || isAllowed ? route.continue() : route.abort()
  })
  await page.addInitScript({ content: `(${phone})();\n${await readFile(bridge, 'utf8')}` })
}
