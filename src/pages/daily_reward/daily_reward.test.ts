// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { type MissionModel, SignUpResourceModel } from '#/model/me/daily_reward'
import { overlay } from '#/overlay/overlay'
import { userLevelDataProvider } from '#/pages/level/level_data'
import { CommonApi } from '#/services/api/common_api'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { peer } from '#/testing/test_peer'
import english from '#/translations/en.json'
import { DAY, HOUR } from '#/utils/time'
import { translation } from '#/utils/translate'
import { missionBarrageListProvider } from './mission_barrage_list'
import { missionInfoProProvider } from './mission_info_pro'
import { signUpInfoProvider } from './sign_up_provider'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  overlay.dismissAll({ force: true })
})
const coins = async () => (await UserApi.getUserPurse())?.coin
const dialogs = () => overlay.state.dialogs.length
translation.state = { language: 'en', texts: { 'x{} days': english['x{} days'] } }

test.each([
  ['a check-in', undefined, true, 1],
  ['a check-in whose response gets lost', { lose: 'reply' } as const, true, 1],
  ['a refused check-in', { code: 500, message: 'Not now' }, 'Not now', 0],
])('%s is sent once, and counts only if the server has booked it', async (_, script, outcome, booked) => {
  const info = signUpInfoProvider()
  info.listen()
  const { todayItem } = await info.future
  const before = await coins()
  if (script) peer.script('/api/mission/sign', script)
  expect(await info.signUp().catch((error) => error.message)).toBe(outcome)
  expect(peer.requests('/api/mission/sign')).toHaveLength(1)
  expect([info.value?.signedToday, info.value?.todayItem?.dayIdx]).toEqual([booked > 0, todayItem?.dayIdx])
  expect(await coins()).toBe(before! + booked * todayItem!.rewardVOs![0]!.amount)
})

test('a check-in counts even if the next day begins before the response arrives', async () => {
  const info = signUpInfoProvider()
  info.listen()
  await info.future
  const { sign } = UserApi
  vi.spyOn(UserApi, 'sign').mockImplementation(async () => {
    const isBooked = await sign()
    peer.shiftClock(DAY)
    return isBooked
  })
  expect([await info.signUp(), info.value?.signedToday]).toEqual([true, false])
})

test('a new day is noticed when the application is resumed, and by an hourly request', async () => {
  const info = signUpInfoProvider()
  info.listen()
  await info.future
  await info.signUp()
  peer.shiftClock(DAY)
  expect(info.value?.signedToday).toBe(true)
  lifecycleStateProvider().state = 'inactive'
  lifecycleStateProvider().state = 'resumed'
  await vi.waitFor(() => expect(info.value?.signedToday).toBe(false))

  vi.useFakeTimers({ now: Date.now() - (Date.now() % HOUR) + HOUR / 2 })
  const ask = vi.spyOn(UserApi, 'signInfo').mockResolvedValue(null)
  await info.refresh()
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(ask.mock.calls.length).toBe(2)
})

test('a user who becomes a noble sees the new bonuses at once', async () => {
  const [info, level] = [signUpInfoProvider(), userLevelDataProvider('wealth')]
  for (const state of [info, level, myUserInfoProvider()]) state.listen()
  const bonuses = () => [
    info.value?.listModel?.aristocracySignInfo?.isIncluded,
    level.value && (level.value.aristocracyInfo?.addition ?? 0),
  ]
  await vi.waitFor(() => expect(bonuses()).toEqual([false, 0]))
  await myUserInfoProvider().future
  await CommonApi.aristocracyBuy(1, 10, null)
  await myUserInfoProvider().syncMyUserInfo()
  await vi.waitFor(() => expect(bonuses()).toEqual([true, 5]))
})

test.each([
  ['a claimed mission', undefined, 1],
  ['a claim whose response gets lost', { lose: 'reply' } as const, 1],
  ['a refused claim', { code: 500, message: 'Not now' }, 0],
])('%s is sent once, and shows the reward only if the server has booked it', async (_, script, shown) => {
  const missions = missionInfoProProvider()
  missions.listen()
  const find = async () => (await missions.fetchLatest())[0]!.missionInfos.find(({ missionId }) => missionId === 2)!
  const mission: MissionModel = await find()
  const before = await coins()
  if (script) peer.script('/api/mission/claimReward', script)
  const makeWay = vi.fn()
  missions.didClick(mission, makeWay)
  await vi.waitFor(() => expect(overlay.state.loading).toBeNull())
  expect([dialogs(), makeWay.mock.calls.length]).toEqual([shown, shown])
  expect([(await find()).isClaimed, await coins()]).toEqual([shown > 0, before! + shown * 10])
  if (shown) missions.didClick(await find())
  expect(peer.requests('/api/mission/claimReward')).toHaveLength(1)
})

test.each([
  [{ goodsConsumeType: 1, durationType: 1, amount: 100 }, 'x100'],
  [{ goodsConsumeType: 2, durationType: 2, durationDays: 1 }, 'x1 day'],
  [{ goodsConsumeType: 2, durationType: 2, durationDays: 7 }, 'x7 days'],
  [{ goodsConsumeType: 2, durationType: 1, durationDays: 7 }, 'Permanent'],
])('the reward %o has the label "%s"', (fields, label) => {
  const nothing = { resourceId: 1, arName: '', enName: '', packId: 1, resourceType: 1, prizeIcon: '', prizeId: 1 }
  expect(new SignUpResourceModel({ ...nothing, durationDays: 0, amount: 0, ...fields }).label).toBe(label)
})

test('notices about completed missions are shown one after the other', async () => {
  const [group] = await missionInfoProProvider().future
  const list = missionBarrageListProvider()
  for (const mission of group!.missionInfos) list.add(mission)
  const left = () => [dialogs(), list.state.length]
  expect(left()).toEqual([1, 2])
  overlay.state.dialogs[0]!.end()
  await vi.waitFor(() => expect(left()).toEqual([1, 1]))
  list.removeAll()
  overlay.state.dialogs[0]!.end()
  await vi.waitFor(() => expect(left()).toEqual([0, 0]))
})
