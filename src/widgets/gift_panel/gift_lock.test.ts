// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { GiftModel } from '#/model/gift/gift'
import type { UserLevel } from '#/model/me/user_details'
import { lockOf } from './gift_lock'

test.each([
  [{ vipInfo: { vipLevel: 3 } }, 2, '/main/me-vip?init-index=2'],
  [{ vipInfo: { vipLevel: 3 } }, 3, undefined],
  [{ aristocracyInfo: { aristocracyLevel: 4 } }, 3, '/main/me-aristocracy?initial-index=3'],
])('for a gift with %j, a user with the ranks %i is sent to the page %s', (gift, rank, page) => {
  const level = { vipLevel: rank, aristocracyLevel: rank } as UserLevel
  expect(lockOf(gift as GiftModel, level)?.page).toBe(page)
})
