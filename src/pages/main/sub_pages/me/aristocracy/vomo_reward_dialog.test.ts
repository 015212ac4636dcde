// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { UnknownOutcomeError } from '#/services/http/http_client'
import { peer, signInAs } from '#/testing/test_peer'
import { rewardDataProvider } from './vomo_reward_dialog'

test('a grade is given if only the response was lost, and can be given again if the request was lost', async () => {
  signInAs(1020)
  const rewards = rewardDataProvider()
  rewards.listen()
  const [reward] = await rewards.future
  peer.script('/api/aristocracy/give', { lose: 'request' })
  await expect(rewards.give(reward!.aristocracyId, 1002)).rejects.toThrow()
  peer.script('/api/aristocracy/give', { lose: 'reply' })
  expect(await rewards.give(reward!.aristocracyId, 1002)).toBe(true)
  expect(rewards.value?.[0]?.sendCount).toBe(reward!.sendCount + 1)
})

test('if it is unknown whether a grade was given, the user is not asked to try again', async () => {
  signInAs(1020)
  const rewards = rewardDataProvider()
  rewards.listen()
  const [reward] = await rewards.future
  peer.script('/api/aristocracy/give', { lose: 'reply' })
  peer.script('/api/aristocracy/giveInfo', {}) // before
  peer.script('/api/aristocracy/giveInfo', { status: 503 }, 3)
  await expect(rewards.give(reward!.aristocracyId, 1002)).rejects.toBeInstanceOf(UnknownOutcomeError)
})
