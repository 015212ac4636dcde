// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { UsePropRequest } from '#/model/me/prop'
import { Logger } from '#/utils/logger/logger'
import {
  type EndpointGroups,
  endpointGroups,
  exampleArguments,
  setupRequests,
  transfer,
} from '../../testing/endpoint_examples'
import { peer, signInAs } from '../../testing/test_peer'
import { UserApi } from './user_api'

const calls = Object.entries(exampleArguments).flatMap(([facade, operations]) =>
  Object.entries(operations).map(([name, args]) => {
    const call: (...args: unknown[]) => Promise<unknown> = endpointGroups[facade as keyof EndpointGroups][name as never]
    return [`${facade}.${name}`, () => call(...args)] as const
  }),
)
/** Endpoints that return false for Ana: she is no agent, host or dealer, and has blocked nobody. */
const denied = ['getUserIsAgentCoinTransfer', 'getUserIsAnchorDiamondTransfer', 'getUserIsBlack', 'isSubordinate']
/** Endpoints that return null for Ana, because she isn't a new user. */
const absent = ['getNewUserRewardPack']

test.each(calls)('the example request of %s succeeds', async (name, call) => {
  signInAs(1001)
  for (const [uid, request, given] of setupRequests) await peer.as(uid, request, given)
  const log = vi.spyOn(Logger, 'network')
  const answer = await call()
  expect(log.mock.calls.filter(([event]) => event !== 'connectivity_changed')).toEqual([])
  expect(answer === null).toBe(absent.some((operation) => name.endsWith(operation)))
  expect(answer).not.toEqual([])
  expect(answer === false).toBe(denied.some((operation) => name.endsWith(operation)))
  log.mockRestore()
})

test('purchases, used items and follows show in the next responses of the server', async () => {
  const coins = async () => (await UserApi.getUserPurse())!.coin
  const me = async () => (await UserApi.getMyUserInfo()).userBaseInfo
  const before = await coins()
  await UserApi.buyVip(1)
  await UserApi.claimMission(2)
  expect([await coins(), (await me()).userLevel?.vipLevel]).toEqual([before - 1200 + 10, 1])
  expect((await UserApi.getUserRevenueBill(1, 1)).list.map(({ amount }) => amount)).toEqual([10, -1200, 500])

  await UserApi.purchaseOnSaleProp(3, 301, 7)
  await UserApi.useProp(new UsePropRequest({ goodsType: 3, goodsId: 301, useState: 1 }))
  expect((await me()).avatarWidget).toMatchObject({ goodsId: 301, state: 2 })
  await UserApi.sendProp(1009, 1_001_301)
  expect((await me()).avatarWidget).toBeNull()
  expect(await UserApi.getUserPropList(3, 1009)).toContainEqual(expect.objectContaining({ goodsId: 301, state: 1 }))

  expect(await UserApi.userFollow(1009, true)).toBe('FOLLOW_FOLLOWING')
  expect((await UserApi.getUserPageHome(1009))!.userRelation).toBe('FOLLOW_FOLLOWING')
})

test('a successful transfer with an unreadable response returns null, a refused one throws', async () => {
  peer.script('/api/coin/dealer/transfer', { data: { num: 5, operationTime: 'now' } })
  expect(await UserApi.dealerTransfer(transfer)).toBeNull()
  peer.script('/api/coin/dealer/transfer', { code: 4062, message: 'Not today' })
  await expect(UserApi.dealerTransfer(transfer)).rejects.toThrow('Not today')
})
