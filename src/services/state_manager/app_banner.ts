import { AppBannerResModel } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncStateObject } from '#/state/state_object'

/** The banners in one place of the application. Each has a picture and a link. */
export class AppBanner extends AsyncStateObject<AppBannerResModel> {
  /** The banners that were last loaded for each place. The start page shows them without a request. */
  static readonly caches = new Map<number, AppBannerResModel>()

  /** Each room can have its own banners. Without `roomId`, those of the room that the user is in are loaded. */
  constructor(
    readonly position: number,
    readonly roomId?: string,
  ) {
    super()
  }

  async build(): Promise<AppBannerResModel> {
    const banners = (await client.getBanner(this.position, this.roomId ?? roomManagerProvider().currentRoomID)) ?? none
    AppBanner.caches.set(this.position, banners)
    return banners
  }
}
export const appBannerProvider = AppBanner.provider('appBannerProvider')

/** Id of the place whose banners open web games. */
export const GAMES = 5

const none = new AppBannerResModel({ total: 0, list: [] })
