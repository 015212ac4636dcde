import { AppBannerResModel } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncStateObject } from '#/state/state_object'

/** The promotional pictures for one place of the application, each with a link. */
export class AppBanner extends AsyncStateObject<AppBannerResModel> {
  /** What the server last gave for each place. */
  static readonly caches = new Map<number, AppBannerResModel>()

  constructor(readonly position: number) {
    super()
  }

  /** A place whose banners can't be had keeps those it has. */
  async build(): Promise<AppBannerResModel> {
    try {
      const banners = (await client.getBanner(this.position, roomManagerProvider().currentRoomID)) ?? none
      AppBanner.caches.set(this.position, banners)
      return banners
    } catch {
      return this.value ?? none
    }
  }
}
export const appBannerProvider = AppBanner.provider('appBannerProvider')

/** The place whose banners are web games. */
export const GAMES = 5
/** The places in a room. Each room may have its own banners there. */
export const IN_ROOM = [2, GAMES, 6] as const

const none = new AppBannerResModel({ total: 0, list: [] })
