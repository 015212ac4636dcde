// @vitest-environment jsdom

import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { SendRoomGiftRequest, SendType } from '#/model/gift/room_gift'
import { CancelledError, overlay } from '#/overlay/overlay'
import { signUpInfoProvider } from '#/pages/daily_reward/sign_up_provider'
import { editingParty } from '#/pages/game/party/plan_party'
import { vomoDynamicDetailControllerProvider } from '#/pages/main/sub_pages/dynamic/detail/vomo_dynamic_detail_controller'
import { olderMomentProvider } from '#/pages/main/sub_pages/dynamic/older/older_moment'
import { aristocracyDataProvider } from '#/pages/main/sub_pages/me/aristocracy/aristocracy_data'
import { vomoStoreDataProvider } from '#/pages/main/sub_pages/me/store/vomo_store_data'
import { vipInfoProvider } from '#/pages/main/sub_pages/me/vip/vip_info'
import { network } from '#/platform/network'
import { sendGift } from '#/services/room_manager/gift/send_gift'
import { sendLuckyBag } from '#/services/room_manager/lucky_bag/send_lucky_bag'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { peer, signInAs } from '#/testing/test_peer'
import { tr } from '#/utils/translate'
import type { Step } from '../../peer/respond'
import {
  type EndpointGroups,
  endpointGroups,
  exampleArguments,
  sealed,
  setupRequests,
} from '../testing/endpoint_examples'
import { act } from './actions'
import { HttpError } from './http/http_client'
import { meWallerDataProvider } from './payment/me_waller_data'
import { diamondsToUsd, rateNow } from './payment/me_wallet_proportion'
import { AuthenticationController } from './state_manager/authentication_controller'
import {
  authenticationIsLoginProvider,
  authenticationUIDProvider,
  loginSignal,
} from './state_manager/authentication_state'
import { myUserInfoProvider } from './state_manager/my_user_info'
import { updateBlack } from './state_manager/people/block'

/** Requests that the peer has carried out, each after the user's id: "1001 POST /api/vip/buy". */
const carriedOut = vi.hoisted(() => [] as string[])
vi.mock('../../peer/peer', async (original) => {
  const real = await original<typeof import('../../peer/peer')>()
  const run = async (...[name, given, uid]: Parameters<typeof real.run>) => {
    const result = await real.run(name, given, uid)
    if (result !== false) carriedOut.push(`${uid} ${name}`)
    return result
  }
  return Object.defineProperty(Object.defineProperties({}, Object.getOwnPropertyDescriptors(real)), 'run', {
    value: run,
  })
})

/** Endpoints that are declared with `sending: 'once'`, like "POST /api/vip/buy". */
const sentOnce = vi.hoisted(() => new Set<string>())
vi.mock('#/services/api/endpoint', async (original) => {
  const real = await original<typeof import('./api/endpoint')>()
  const noting =
    (method: string, declare: Function, usual: string) =>
    (path: string, given: unknown, outcome: unknown, sending = usual) => {
      if (sending === 'once') sentOnce.add(`${method} ${path}`)
      return declare(path, given, outcome, sending)
    }
  return { ...real, post: noting('POST', real.post, 'once'), get: noting('GET', real.get, 'repeatable') }
})

/** `ROUNDS=1000 npx vitest run --project unit src/services/random_actions.test.ts` takes about ten minutes. */
const ROUNDS = Number(process.env.ROUNDS ?? 3)
/** Seed of the first round. A failed round prints its own seed: `SEED=… ROUNDS=1` repeats the same random steps. */
const SEED = Number(process.env.SEED ?? Date.now() % 1_000_000)
const STEPS = 40
/** Timeouts and delays of the application are divided by this. Those of the peer are not. */
const SPEED = 100
/** Delay of a response that comes only after the application's timeout, in milliseconds. */
const LATE = 400
vi.setConfig({ testTimeout: 60_000 + ROUNDS * 10_000 })

const { setTimeout } = globalThis
const sleep = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
let seed = SEED
const random = () => {
  seed = (seed * 48_271 + 11) % 2_147_483_647
  return seed / 2_147_483_647
}
const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!
const chance = (part: number) => random() < part

/**
 * Endpoints that this test leaves out: they end or change a login, do no harm if the server gets them twice, or are
 * used by functions that check the outcome themselves.
 */
const excluded = new RegExp(
  [
    ...['/oauth2/', 'user/logoff', 'shenwang', 'log/save', 'strategyPush', 'pushClick', 'inRoom/send', 'user/browse'],
    ...['report-state', 'msg/push$', 'mic/up', 'openPlayer', 'openRoom', 'party/create'],
  ].join('|'),
)

const pathOf = (address: string | URL) => /\/tesk([^?]*)/.exec(`${address}`)?.[1] ?? ''

interface TestAction {
  readonly endpoint: string
  readonly name: string
  readonly begin: () => Promise<boolean>
}
const actions: TestAction[] = []
/** Functions of the application that send these requests. They are tested in place of the bare endpoint. */
const flows: Record<string, () => Promise<boolean>> = {
  async 'POST /api/vip/buy'() {
    const grade = (await vipInfoProvider().future)?.grades[0]
    return !!grade && vipInfoProvider().buyVip(grade)
  },
  async 'POST /api/shop/prop/purchaseOnSaleProp'() {
    const store = vomoStoreDataProvider(3)
    await store.refresh()
    const [item] = store.items
    return !!item && store.purchase(item, item.priceList[0]!)
  },
  async 'POST /api/aristocracy/buy'() {
    const [grade] = await aristocracyDataProvider().future
    return aristocracyDataProvider().buy(grade!, grade!.grades[0]!)
  },
  'POST /api/redPacket/push': () =>
    sendLuckyBag({ roomId: '500', type: 0, gold: 1200, numberOfRecipients: 5, countdown: 60 }),
  'POST /api/revenue/purse/currency/switch': async () => diamondsToUsd(1, (await rateNow(2)) ?? 0),
  'POST /api/gift/send': async () => (await sendGift(rose))?.code === 200,
  'POST /invitation/comment'() {
    const text = `Comment ${++serial}`
    return act(text, [], () => vomoDynamicDetailControllerProvider(1).invitationComment(text))
  },
  'POST /invitation2/comment'() {
    const text = `Comment ${++serial}`
    return act(text, [], () => olderMomentProvider(1).comment(text))
  },
  async 'POST /api/mission/sign'() {
    const { signedToday } = await signUpInfoProvider().future
    return !signedToday && act('check_in', [], () => signUpInfoProvider().signUp())
  },
}
let serial = 0
const rose = new SendRoomGiftRequest({
  ...{ roomId: '500', giftId: 101, giftCount: 1, giftSource: 1, comboId: '', comboCount: 1, price: 1 },
  sendType: SendType.single,
  targetUids: [1002],
})
/** Orders that must not be paid twice, even if the application restarts before the response. */
const orders = [
  'POST /api/vip/buy',
  'POST /api/shop/prop/purchaseOnSaleProp',
  'POST /api/aristocracy/buy',
  'POST /api/redPacket/push',
  'POST /api/revenue/purse/currency/switch',
  'POST /api/gift/send',
]

/** A setting that the user changes several times. */
interface Thing {
  /** Path of the request that changes it. */
  readonly path: string
  readonly set: (value: string) => Promise<boolean>
  /** Returns the value that the server has now. */
  readonly held: (uid: number) => Promise<unknown>
}
const [ROOM_OF_ANA, BLOCKED] = [500, 1011]
const roomOf = (uid: number) => `${uid - 1001 + ROOM_OF_ANA}`
const infoOf = async (uid: number) =>
  (
    await peer.as<{ roomInfoDTO: { title: string; roomLock: boolean } }>(uid, 'GET /api/room/get/info', {
      roomId: roomOf(uid),
    })
  ).roomInfoDTO
const ownRoom = () => roomInfoDataProvider(roomOf(authenticationUIDProvider().value!))
const isOn = (value: string) => Number(value) % 2 === 1
const things: Record<string, Thing> = {
  title: {
    path: '/api/room/update/info',
    set: (title) => ownRoom().saveRoomInfoEdit({ title }),
    held: async (uid) => (await infoOf(uid)).title,
  },
  lock: {
    path: '/api/room/update/info',
    set: (value) => ownRoom().saveRoomInfoEdit({ roomLock: isOn(value), roomPasswd: isOn(value) ? sealed : '' }),
    held: async (uid) => (await infoOf(uid)).roomLock,
  },
  block: {
    path: '/api/user/blacklist/update',
    set: (value) => updateBlack(BLOCKED, isOn(value)),
    held: (uid) => peer.as(uid, 'GET /api/user/blacklist/get', { targetUid: BLOCKED }),
  },
  /** The form for a new party. Sending it again must change the first party, not create a second one. */
  party: {
    path: '/api/room/party/create',
    set: (description) =>
      editingParty({ cover: 'pictures/4', topic: 'Quiz', description, beginTime: 4e12, duration: 60, tags: [] }),
    async held(uid) {
      const given = { roomId: roomOf(uid), history: false, pageNum: 1 }
      const parties = await peer.as<{ topic: string; description: string }[]>(
        uid,
        'POST /api/room/party/getPartyListByRoomId',
        given,
      )
      return parties
        .filter(({ topic }) => topic === 'Quiz')
        .map(({ description }) => description)
        .join(' and ')
    },
  },
}

interface Change {
  readonly value: string
  readonly login: AbortSignal
  isDone?: boolean
  isCut?: boolean
}

/** Finds the path of each endpoint, and from that the actions to test. */
beforeAll(async () => {
  const fetch = vi.spyOn(network, 'fetch').mockImplementation(async () => new Response('', { status: 400 }))
  for (const [facade, operations] of Object.entries(exampleArguments))
    for (const [name, args] of Object.entries(operations)) {
      const call: (...args: unknown[]) => Promise<unknown> =
        endpointGroups[facade as keyof EndpointGroups][name as never]
      fetch.mockClear()
      await call(...args).catch(() => {})
      const [address = '', init] = fetch.mock.calls[0] ?? []
      const endpoint = `${init?.method} ${pathOf(address)}`
      if (sentOnce.has(endpoint) && !excluded.test(endpoint))
        actions.push({ endpoint, name, begin: flows[endpoint] ?? (() => act(name, [], () => call(...args))) })
    }
  fetch.mockRestore()
})

let toasts: string[] = []
/** Paths whose next response is replaced by the timeout of a gateway (status 504). */
const pathsToTimeOut = new Set<string>()
beforeAll(() => {
  for (const kind of ['error', 'log', 'info', 'warn', 'debug'] as const) vi.spyOn(console, kind).mockReturnValue()
  const { timeout } = AbortSignal
  vi.spyOn(AbortSignal, 'timeout').mockImplementation((time) => timeout.call(AbortSignal, time / SPEED))
  vi.stubGlobal('setTimeout', (run: () => void, time = 0, ...args: []) => setTimeout(run, time / SPEED, ...args))
  vi.spyOn(overlay, 'toast').mockImplementation((content) => void toasts.push(`${content}`))
  const { fetch } = network
  vi.spyOn(network, 'fetch').mockImplementation(async (address, init) => {
    // Sometimes sends it twice, as a browser does when a connection breaks.
    if (init?.method === 'POST' && chance(0.1)) void fetch(address, init).catch(() => {})
    const answer = await fetch(address, init)
    return pathsToTimeOut.delete(pathOf(address)) ? new Response('', { status: 504 }) : answer
  })
})
afterAll(() => vi.unstubAllGlobals())

test('every endpoint with `sending: "once"` is tested here or excluded on purpose', () => {
  const tried = new Set(actions.map(({ endpoint }) => endpoint))
  expect([...sentOnce].filter((endpoint) => !tried.has(endpoint) && !excluded.test(endpoint))).toEqual([])
})

test(`despite faults, each action is carried out once and the user sees its outcome (SEED=${SEED})`, async () => {
  for (let round = SEED; round < SEED + ROUNDS; round++) {
    seed = round
    await play().catch((error) => {
      error.message = [`SEED=${round} ROUNDS=1`, ...story, error.message].join('\n')
      throw error
    })
  }
})

let story: string[] = []
async function play() {
  peer.reset()
  signInAs(1001)
  for (const [uid, request, given] of setupRequests) await peer.as(uid, request, given)
  carriedOut.length = 0
  toasts = []
  await AuthenticationController.tryAutoLogin()
  meWallerDataProvider().listen()

  story = []
  /** How often the user was told that an action is done, and how often that the outcome is unknown. */
  const told = new Map<string, { done: number; unsure: number }>()
  const open = new Set<{ key: string; login: AbortSignal; outcome: Promise<boolean> }>()
  /** Orders that a restart or a sign-out has interrupted. Placed again, they count as the same order. */
  const cut = new Set<string>()
  const running: Promise<unknown>[] = []

  const disturb = (path: string, ...more: (Step | '504')[]) => {
    if (chance(0.5)) return
    const fault = any<Step | '504'>([
      ...([{ lose: 'request' }, { lose: 'reply' }, { delay: 30 }, { status: 503 }] as const),
      { code: 1000, message: 'No' },
      '504',
      ...more,
    ])
    story.push(`${path} ${JSON.stringify(fault)}`)
    if (fault === '504') pathsToTimeOut.add(path)
    else peer.script(path, fault)
  }
  /** Returns false if the user signs out first, or if data that the action needs can't be loaded. */
  const outcomeOf = (begun: Promise<boolean>) =>
    begun.catch((error) => {
      if (!(error instanceof CancelledError || error instanceof HttpError)) throw error
      return false
    })

  const begin = async ({ endpoint, name, begin }: TestAction) => {
    const uid = authenticationUIDProvider().value
    if (!uid || !authenticationIsLoginProvider().state) return
    // Each comment is an action of its own. Other actions, when started again, join the running one of the same login.
    const key = `${uid} ${name} ${endpoint.endsWith('comment') ? ++serial : ''}`
    const login = loginSignal()
    const first = [...open].find((action) => action.key === key && action.login === login)
    if (first && orders.includes(endpoint)) return // the tests of payments place the same order twice at once
    disturb(endpoint.split(' ')[1]!, { delay: LATE })
    if (orders.includes(endpoint) && chance(0.3)) disturb('/api/revenue/bill', { delay: LATE })
    const before = toasts.length
    story.push(`${key} begins ${first ? 'again' : ''}`)
    const outcome = outcomeOf(begin())
    if (first) {
      const outcomes = await Promise.all([first.outcome, outcome])
      // A second check-in on the same day returns false.
      return name === 'sign' || expect(outcomes[1], key).toBe(outcomes[0])
    }
    const action = { key, login, outcome }
    open.add(action)
    const isDone = await outcome
    open.delete(action)
    const what = `${uid} ${endpoint}`
    const tally = told.get(what) ?? { done: 0, unsure: 0 }
    told.set(what, tally)
    const isUnsure =
      login.aborted ||
      toasts
        .slice(before)
        .includes(tr('No response from the server. Check whether it went through before you try again'))
    if (isDone) {
      tally.done++
      if (cut.delete(what)) tally.unsure--
    } else if (isUnsure) {
      tally.unsure++
      if (login.aborted && orders.includes(endpoint)) cut.add(what)
    }
    story.push(`${key} ends ${isDone} ${isUnsure}`)
  }

  /** The values that were set, in order. `isDone`: the user was told so. `isCut`: the user signed out before that. */
  const changes = new Map<string, Change[]>()
  const set = async (name: string) => {
    const uid = authenticationUIDProvider().value
    if (!uid || !authenticationIsLoginProvider().state) return
    const { path, set } = things[name]!
    const login = loginSignal()
    await ownRoom().future.catch(() => {}) // the user sees the room's settings before changing them
    if (login.aborted) return
    disturb(path)
    const change: Change = { value: `${++serial}`, login }
    changes.set(`${uid} ${name}`, [...(changes.get(`${uid} ${name}`) ?? []), change])
    story.push(`${uid} sets ${name} ${change.value}`)
    change.isDone = await outcomeOf(set(change.value))
    change.isCut = login.aborted
    story.push(`${uid} has set ${name} ${change.value}: ${change.isDone} ${change.isCut}`)
  }
  const change = async () => {
    if (chance(0.3)) peer.script(any(['/oauth2/logout', '/oauth2/login', '/api/user/mine']), { delay: any([30, LATE]) })
    story.push('signs out')
    if (authenticationUIDProvider().value) await AuthenticationController.logout()
    story.push('signs in')
    await AuthenticationController.loginWithPassword('966', `555000${any([1, 2, 3])}`, '123456')
    story.push(`is ${authenticationUIDProvider().value}`)
  }
  /** Simulates a restart: running actions are interrupted, and stored data stays. */
  const restart = async () => {
    const uid = authenticationUIDProvider().value
    if (!uid || !authenticationIsLoginProvider().state) return
    story.push('restarts')
    await authenticationUIDProvider().set(uid)
    await AuthenticationController.tryAutoLogin().catch(() => {})
  }
  /** Restarts while an order is in flight, then places the same order again. */
  const restartDuringOrder = async () => {
    const order = any(actions.filter(({ endpoint }) => orders.includes(endpoint)))
    const placed = begin(order)
    await sleep(any([5, 30]))
    await restart()
    await Promise.all([placed, begin(order)])
  }
  /**
   * Sends gifts from another phone of the user, for as many coins as an avatar frame costs: either at once or as a
   * combo, whose lines fill a page of the bill. The application must not take them for its own order.
   */
  const spend = async () => {
    const uid = authenticationUIDProvider().value
    if (!uid) return
    const giftCount = any([30, 1])
    const gift = { ...rose, giftId: 103, giftCount, targetUids: [1004] }
    for (let left = 30; left > 0; left -= giftCount) {
      const isGiven = await peer.as(uid, 'POST /api/gift/send', gift).catch(() => false)
      if (isGiven) elsewhere.push(`${uid} POST /api/gift/send`)
    }
    story.push(`${uid} gives ${giftCount} at once`)
  }
  const elsewhere: string[] = []
  const steps = [
    ...Array(12).fill(() => {
      const action = any(actions)
      return Promise.all(Array.from({ length: any([1, 1, 2]) }, () => begin(action))) // sometimes the user taps twice
    }),
    ...Array(5).fill(() => {
      const name = any(Object.keys(things))
      return Promise.all(Array.from({ length: any([1, 2, 3]) }, () => set(name)))
    }),
    ...Array(3).fill(() => overlay.state.loading?.cancel?.()),
    ...Array(2).fill(() => begin(any(actions.filter(({ endpoint }) => orders.includes(endpoint))))),
    () => overlay.setPages([{}]),
    spend,
    change,
    restart,
    restartDuringOrder,
  ]
  for (let step = 0; step < STEPS; step++) {
    running.push(Promise.resolve(any(steps)()))
    await sleep(any([0, 0, 5, 30]))
  }
  await vi.waitFor(() => expect([...open].map(({ key }) => key)).toEqual([]), 10_000)
  await Promise.all(running)
  await sleep(LATE + 50) // for late responses

  const count = (key: string) =>
    carriedOut.filter((other) => other === key).length - elsewhere.filter((other) => other === key).length
  const wrong = [...new Set([...carriedOut, ...told.keys()])].filter((key) => {
    const { done, unsure } = told.get(key) ?? { done: 0, unsure: 0 }
    return (
      actions.some(({ endpoint }) => key.endsWith(` ${endpoint}`)) && (count(key) < done || count(key) > done + unsure)
    )
  })
  const details = wrong.map((key) => `${key}: told ${JSON.stringify(told.get(key))}, done ${count(key)}`)
  for (const [key, list] of changes) {
    const [uid, name] = key.split(' ')
    const last = list.findLastIndex(({ isDone }) => isDone)
    if (last < 0) continue
    // A request for the title also has the lock. One from an earlier login can arrive late, with the old lock.
    const isOlder = ({ value, login, isCut }: Change) =>
      isCut && login !== list[last]!.login && Number(value) < Number(list[last]!.value)
    if (name === 'lock' && changes.get(`${uid} title`)?.some(isOlder)) continue
    const possible = list.filter(({ isDone, isCut }, i) => i === last || isCut || (i > last && !isDone))
    const held = await things[name!]!.held(Number(uid))
    const texts = possible.map(({ value }) => (typeof held === 'boolean' ? `${isOn(value)}` : value))
    if (!texts.includes(`${held}`)) details.push(`${key}: ${held} in place of ${texts.join(' or ')}`)
  }
  expect(details).toEqual([])

  const uid = authenticationUIDProvider().value
  if (!uid) return
  await vi.waitFor(async () => {
    expect((await myUserInfoProvider().future).userBaseInfo.uid).toBe(uid)
    meWallerDataProvider().refresh()
    const shown = { ...(await meWallerDataProvider().future) }
    expect(await peer.as<object>(uid, 'GET /api/revenue/purse')).toMatchObject(shown)
  }, 10_000)
  expect(overlay.state.loading).toBeNull()
}
