// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { longLinkGlobalUserHandlerProvider } from '#/services/long_link/handlers/long_link_global_user_handler'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { badgeListStateProvider } from './badge_lists'
import { badgePreviewBlockProvider } from './badge_preview_block'

const earn = (badge: object) => peer.push('global:1001', 'GlobalCommonReceiveBadgeEvent', badge)
const shown = () => overlay.state.dialogs.map(({ label }) => label)
const showing = (...labels: string[]) => vi.waitFor(() => expect(shown()).toEqual(labels), 5000)

beforeEach(async () => {
  badgePreviewBlockProvider().listen()
  await vi.waitFor(() => expect(longLinkGlobalUserHandlerProvider().state).toBe(true))
})
afterEach(() => {
  overlay.dismissAll({ force: true })
  StateObject.reset()
})

test('new badges wait for gifts and dialogs, are shown one after the other, and invalid ones are skipped', async () => {
  const end = isGivingProvider().begin()
  earn({ id: 7 })
  earn({ id: '1', medalName: 'Speaker', obtainTime: 1_700_000_000_000, expireTime: -1 })
  earn({ id: '2', medalName: 'Explorer' })
  const question = overlay.show('Sure?', { label: 'Question' })
  end()
  await showing('Question')
  question.close()
  await showing('Speaker')
  overlay.state.dialogs[0]!.end()
  await showing('Explorer')
})

test('a badge that the user earns while they see all badges can be worn at once', async () => {
  const badges = badgeListStateProvider(1)
  badges.listen()
  await badges.future
  peer.script('/api/medal/showList', { data: [{ id: '1', currentStage: 1 }] })
  earn({ id: '1' })
  await vi.waitFor(() => expect(badges.value?.map(({ id, isAchieved }) => [id, isAchieved])).toEqual([['1', true]]))
})
