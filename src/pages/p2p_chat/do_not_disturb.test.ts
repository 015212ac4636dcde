import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { UserPageHomeInfoModel } from '#/model/me/me_model'
import { VipSetModel } from '#/model/me/vip_setting'
import { overlay } from '#/overlay/overlay'
import { PageHomeViewModel, pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { VipSet, vipSetProvider } from '#/pages/main/sub_pages/me/vip_set'
import { im } from '#/services/im/im'
import { StateObject } from '#/state/state_object'
import { mayWriteTo } from './do_not_disturb'

beforeEach(() => void vi.spyOn(im, 'signedIn').mockReturnValue(undefined))
afterEach(() => {
  overlay.dismissAll()
  StateObject.reset()
})

const homepage = (vipLevel: number | undefined, followRelation: string) =>
  UserPageHomeInfoModel.fromJson({
    userBaseInfo: { uid: 7, nick: 'Gus', gender: 1, userLevel: vipLevel && { vipLevel }, followRelation },
  })
const settings = (open: boolean) => {
  const setting = { id: 1, limitLevel: 3, enName: '', arName: '', open }
  return VipSetModel.fromJson({ invisibleVisitor: setting, invisibleEnter: setting, noDisturb: setting })
}

test.each([
  ['users may write to a VIP of level 4', 4, 'FOLLOW_FOLLOWING', true, true],
  ['users may not write to a VIP of level 5 with "Do Not Disturb"', 5, 'FOLLOW_FOLLOWING', true, false],
  ['friends may write to a VIP with "Do Not Disturb"', 5, 'FOLLOW_MUTUAL', true, true],
  ['users may write to a VIP without "Do Not Disturb"', 6, 'FOLLOW_NONE', false, true],
  ['users may write to a user without a VIP level', undefined, 'FOLLOW_NONE', true, true],
])('%s', async (_, vipLevel, relation, isOn, isAllowed) => {
  pageHomeViewModelProvider.override(
    class extends PageHomeViewModel {
      override build = async () => homepage(vipLevel, relation)
    },
  )
  vipSetProvider.override(
    class extends VipSet {
      override build = async () => settings(isOn)
    },
  )
  expect(await mayWriteTo(7)).toBe(isAllowed)
  expect(await mayWriteTo(7, { friendsAlways: false })).toBe(isAllowed && relation !== 'FOLLOW_MUTUAL')
  expect(overlay.isShowing()).toBe(!isAllowed || relation === 'FOLLOW_MUTUAL')
})

test('a user who has just become a friend may write at once', async () => {
  const relations = ['FOLLOW_FOLLOWING', 'FOLLOW_MUTUAL']
  pageHomeViewModelProvider.override(
    class extends PageHomeViewModel {
      override build = async () => homepage(5, relations.shift()!)
    },
  )
  vipSetProvider.override(
    class extends VipSet {
      override build = async () => settings(true)
    },
  )
  expect([await mayWriteTo(7), overlay.isShowing()]).toEqual([true, false])
})

test('during the sign-in to private messages, the user waits, and may cancel', async () => {
  pageHomeViewModelProvider.override(
    class extends PageHomeViewModel {
      override build = async () => homepage(1, 'FOLLOW_NONE')
    },
  )
  vi.spyOn(im, 'signedIn').mockReturnValue(new Promise(() => {}))
  const isWriting = mayWriteTo(7)
  await vi.waitFor(() => expect(overlay.state.loading).not.toBeNull())
  overlay.state.loading!.cancel!()
  expect(await isWriting).toBe(false)
})

test('after a failure, the next attempt loads the other user again', async () => {
  const answers = [Promise.reject(new Error('no network')), Promise.resolve(homepage(1, 'FOLLOW_NONE'))]
  pageHomeViewModelProvider.override(
    class extends PageHomeViewModel {
      override build = () => answers.shift()!
    },
  )
  const close = pageHomeViewModelProvider(7).listen()
  expect(await mayWriteTo(7)).toBe(false)
  expect(await mayWriteTo(7)).toBe(true)
  close()
})
