// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { anyJson } from '#/model/record'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { longLinkRoomHandlerProvider } from '#/services/long_link/handlers/long_link_room_handler'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { StateObject } from '#/state/state_object'
import { peer } from '#/testing/test_peer'
import { giftBarrageListProvider } from './gift_barrage_list'

const user = { uid: 1002, nick: 'Ben', gender: 1 }
const gift = {
  sendUserInfo: user,
  ...{ giftId: 1, giftNum: 1, giftPic: '', giftName: '{"en":"Rose"}', bannerContentObj: {} },
  bannerEffectUrl: 'ground.pag',
  upperEffect: 'front.pag',
  roomId: '502',
}
const win = { userInfo: user, joyType: 1, gold: 1, winMultiple: 1, icon: '', effectUrl: '', nameCopywriting: {} }
const luck = {
  userBaseInfo: user,
  multiply: 2,
  giftInfo: { id: 1, cornerMark: '', icon: '', levelType: 1, name: '', price: 1, isCombo: 1 },
  ...{ icon: '', roomId: '502', effectUrl: 'ground.pag' },
}
const noble = {
  ...{ userInfo: user, aristocracyIcon: '', enMsg: 'King', arMsg: 'ملك' },
  ...{ upLevelAnimationUrlBg: 'ground.pag', upLevelAnimationUrlForward: 'front.pag' },
}

let shown: ReturnType<typeof vi.spyOn>
beforeEach(async () => {
  vi.spyOn(VomoResLoader, 'load').mockImplementation(async (url) => (url === 'gone' ? undefined : new Blob(['film'])))
  longLinkGlobalHandlerProvider().listen()
  shown = vi.spyOn(longLinkGlobalHandlerProvider(), 'addBarrage').mockReturnValue()
  giftBarrageListProvider('500').listen()
  await vi.waitFor(() => expect(longLinkRoomHandlerProvider().state).toBe(true))
})
afterEach(() => {
  vi.restoreAllMocks()
  StateObject.reset()
})

const mine = async () => (await myUserInfoProvider().future).userBaseInfo.countryCode!
const review = (changes: object) => {
  deviceDataProvider().state = { isVersionAuditing: false, uids: null, ...changes } as never
}

test.each<[string, boolean, () => Promise<[event: string, payload: object]>]>([
  ['a valuable gift', true, async () => ['RoomGiftSendBannerEvent', gift]],
  [
    "a gift that is announced in the user's country",
    true,
    async () => {
      return ['RoomGiftSendBannerEvent', { ...gift, countryCodes: ['XX', (await mine()).toLowerCase()] }]
    },
  ],
  [
    'a gift that is announced in other countries',
    false,
    async () => {
      await mine()
      return ['RoomGiftSendBannerEvent', { ...gift, countryCodes: ['XX'] }]
    },
  ],
  [
    'a gift whose foreground animation cannot be loaded',
    false,
    async () => ['RoomGiftSendBannerEvent', { ...gift, upperEffect: 'gone' }],
  ],
  ['a user who has got a higher noble title', true, async () => ['RoomAristocracyUpgradeEvent', noble]],
  ['a win with a lucky gift and no foreground animation', true, async () => ['RoomLuckGiftSendBannerEvent', luck]],
  [
    'a gift during an app review',
    true,
    async () => {
      review({ isVersionAuditing: true })
      return ['RoomGiftSendBannerEvent', gift]
    },
  ],
  [
    'a win with a lucky gift during an app review',
    false,
    async () => {
      review({ isVersionAuditing: true })
      return ['RoomLuckGiftSendBannerEvent', luck]
    },
  ],
  [
    'a gift when the server has excluded the user from banners',
    false,
    async () => {
      review({ uids: '7,1001' })
      return ['RoomGiftSendBannerEvent', gift]
    },
  ],
])('%s shows a banner: %s', async (_, isShown, prepare) => {
  const [event, payload] = await prepare()
  const heard = new Promise((hear) => longLinkRoomHandlerProvider().addSubscriber(event, anyJson, hear))
  peer.push('room', event, payload)
  await heard
  review({})
  peer.push('room', 'RegularJoyBannerEffectEvent', win)
  await vi.waitFor(() => expect(shown).toHaveBeenCalledTimes(isShown ? 2 : 1))
})
