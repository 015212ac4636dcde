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
  ['a VIP of level 4', 4, 'FOLLOW_FOLLOWING', true, true],
  ['a VIP of level 5', 5, 'FOLLOW_FOLLOWING', true, false],
  ['a VIP who is a friend', 5, 'FOLLOW_MUTUAL', true, true],
  ['a VIP who hears from everybody', 6, 'FOLLOW_NONE', false, true],
  ['a user without a level', undefined, 'FOLLOW_NONE', true, true],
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

test('who has become a friend since may write at once', async () => {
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

test('who is still signing in to private messages waits for that, or gives up', async () => {
  pageHomeViewModelProvider.override(
    class extends PageHomeViewModel {
      override build = async () => homepage(1, 'FOLLOW_NONE')
    },
  )
  vi.spyOn(im, 'signedIn').mockReturnValue(new Promise(() => {}))
  const isWriting = mayWriteTo(7)
  await vi.waitFor(() => expect(overlay.state.loading).not.toBeNull())
  overlay.state.loading!.giveUp!()
  expect(await isWriting).toBe(false)
})

test('after a failure, the next tap loads the user again', async () => {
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
