import { AppBannerResModel } from '#/model/common/client_init'
import { client } from '#/services/api/common/client'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AsyncStateObject } from '#/state/state_object'

/** The banners for one position in the application, which has a number. Each banner has a picture and a link. */
export class AppBanner extends AsyncStateObject<AppBannerResModel> {
  /**
   * The banners that were last loaded for each position. The page with the start banners reads them without a new
   * request.
   */
  static readonly caches = new Map<number, AppBannerResModel>()

  /**
   * The server can return other banners for each room. Without `roomId`, this loads those for the room that the user is
   * in.
   */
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

/** Number of the position whose banners open web games. */
export const GAMES = 5

const none = new AppBannerResModel({ total: 0, list: [] })
