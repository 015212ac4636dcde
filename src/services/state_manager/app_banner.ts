import { AppBannerResModel } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncStateObject } from '#/state/state_object'

/** The promotional pictures for one place of the application, each with a link. */
export class AppBanner extends AsyncStateObject<AppBannerResModel> {
  /** What the server last gave for each place. */
  static readonly caches = new Map<number, AppBannerResModel>()

  /** Each room may have its own. Without one, they are those of wherever the user is. */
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

/** The place whose banners are web games. */
export const GAMES = 5

const none = new AppBannerResModel({ total: 0, list: [] })
