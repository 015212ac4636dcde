import { afterEach, expect, test, vi } from 'vitest'
import { AppBannerModel, AppBannerResModel } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { StateObject } from '#/state/state_object'
import { AppBanner, appBannerProvider } from './app_banner'

afterEach(() => {
  StateObject.reset()
  vi.restoreAllMocks()
})

test('the last banners stay if loading new ones fails', async () => {
  const banners = new AppBannerResModel({ total: 1, list: [new AppBannerModel({ id: 1, routeType: 1 })] })
  const ask = vi.spyOn(client, 'getBanner').mockResolvedValueOnce(banners).mockRejectedValue(new Error('no'))
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('500')
  const object = appBannerProvider(4)
  object.listen()
  expect(await object.future).toBe(banners)
  expect(ask).toHaveBeenCalledWith(4, '500')

  object.invalidate()
  await expect(object.future).rejects.toThrow('no')
  expect([object.value, AppBanner.caches.get(4)]).toEqual([banners, banners])
})
