import type { ReactNode } from 'react'
import {
  GameBannerPayload,
  GameScreenFlyingPayload,
  GiftBannerPayload,
  LuckBagBannerPayload,
  LuckBannerPayload,
} from '#/model/gift/banner'
import { AristocracyUpgradeModel } from '#/model/me/aristocracy_news'
import type { Field, ValueOf } from '#/model/record'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { canShowPrizeNotification } from '#/services/long_link/addressee'
import { longLinkGlobalHandlerProvider } from '#/services/long_link/handlers/long_link_global_handler'
import { longLinkRoomHandlerProvider } from '#/services/long_link/handlers/long_link_room_handler'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { RoomState } from '#/services/room_manager/room_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import {
  AristocracyOnlineElement,
  GameBarrageElement,
  GameScreenFlyingBarrageElement,
  GiftBarrageElement,
  GiftBarrageV2Element,
  LuckBagBarrageElement,
} from './banner_cards'
import { GiftBarrageAnimation } from './gift_barrage_animation'

interface Banner {
  readonly card: ReactNode
  /** URLs of the animations in the banner. If one is missing (null) or can't be loaded, the banner isn't shown. */
  readonly files?: readonly (string | null)[]
  /** The room that the banner is about. A tap asks the user whether to enter it. */
  readonly roomId?: string | null
  /** URL of a game in that room. A tap on the banner opens it once the user is in the room. */
  readonly gameUrl?: string
  /** The user whose profile opens with a tap. Only for banners that aren't about a room. */
  readonly uid?: number
  /** Codes of the countries whose users see the banner. If null or empty, users from all countries see it. */
  readonly countryCodes?: readonly string[] | null
}

const { gameGrandPrize } = VomoGameMicAreaModelType

/**
 * Shows banners about valuable gifts, big wins, lucky bags and new noble titles in all rooms, while the room page is
 * open.
 */
export class GiftBarrageList extends RoomState<void> {
  build(): void {
    const listenGlobally = <F extends Field>(event: string, payload: F, bannerOf: (payload: ValueOf<F>) => Banner) => {
      const listener = (payload: ValueOf<F>) => void this.#showBanner(bannerOf(payload), event)
      this.onDispose(longLinkRoomHandlerProvider().addSubscriber(event, payload, listener))
      return listener
    }
    const listenInRoomToo: typeof listenGlobally = (event, payload, bannerOf) => {
      const listener = listenGlobally(event, payload, bannerOf)
      this.onPush(event, payload, listener)
      return listener
    }
    listenInRoomToo('RoomGiftSendBannerEvent', GiftBannerPayload, (gift) => ({
      card: <GiftBarrageElement banner={gift} />,
      files: [gift.bannerEffectUrl, gift.upperEffect],
      roomId: gift.roomId,
      countryCodes: gift.countryCodes,
    }))
    listenInRoomToo('RoomLuckGiftSendBannerEvent', LuckBannerPayload, (luck) => ({
      card: <GiftBarrageV2Element banner={luck} />,
      files: [luck.effectUrl],
      roomId: luck.roomId,
      countryCodes: luck.countryCodes,
    }))
    listenInRoomToo('RegularJoyBannerEffectEvent', GameBannerPayload, (win) => ({
      card: <GameBarrageElement banner={win} />,
      roomId: win.roomId,
    }))
    listenInRoomToo('RoomGameFloatScreenEvent', GameScreenFlyingPayload, (prize) => ({
      card: <GameScreenFlyingBarrageElement banner={prize} />,
      files: [prize.effectUrl, prize.upperEffect],
      roomId: prize.roomId,
      gameUrl: prize.gameUrl,
      countryCodes: prize.countryCodes,
    }))
    listenGlobally('WorldLuckyBagEvent', LuckBagBannerPayload, (bag) => ({
      card: <LuckBagBarrageElement banner={bag} />,
      files: [bag.effectUrl, bag.upperEffect],
      roomId: bag.roomId,
    }))
    listenGlobally('RoomAristocracyUpgradeEvent', AristocracyUpgradeModel, (noble) => ({
      card: (
        <AristocracyOnlineElement
          user={noble.userInfo}
          icon={noble.aristocracyIcon}
          message={GlobalTextDecoration.toggle(noble.arMsg, noble.enMsg)}
          background={noble.upLevelAnimationUrlBg}
          front={noble.upLevelAnimationUrlForward}
        />
      ),
      files: [noble.upLevelAnimationUrlBg, noble.upLevelAnimationUrlForward],
      uid: noble.userInfo.uid,
    }))
  }

  async #showBanner({ card, files = [], countryCodes = null, ...place }: Banner, event: string) {
    const device = deviceDataProvider()
    if (lifecycleStateProvider().isInBackground || device.isContainWithMyUID()) return
    if (device.state?.isVersionAuditing && event !== 'RoomGiftSendBannerEvent') return
    if (place.gameUrl && !functionGameControllerProvider(this.roomId).isContain(gameGrandPrize, 22)) return
    if (!canShowPrizeNotification({ countryCodes })) return
    const loaded = await Promise.all(files.map(async (file) => (file ? VomoResLoader.load(file) : undefined)))
    if (this.isDisposed || !loaded.every((file) => file?.size)) return
    longLinkGlobalHandlerProvider().addBarrage((close) => (
      <GiftBarrageAnimation roomId={this.roomId} close={close} onTap={() => this.#onTap(place)}>
        {card}
      </GiftBarrageAnimation>
    ))
  }

  /**
   * Handles a tap on a banner: opens the user's profile, or asks whether to enter the room. If the user is in that room
   * already, opens the banner's game if it has one.
   */
  #onTap({ roomId, gameUrl, uid }: Pick<Banner, 'roomId' | 'gameUrl' | 'uid'>) {
    if (uid) router.go(MeHomePageRoute({ userUid: uid, isPopChat: false }))
    else if (roomId && roomId !== this.roomId)
      void roomManagerProvider().tryEnterRoomWithConfirmDialog(roomId, { gameURL: gameUrl })
    else if (gameUrl) GameBrowserPage.showIfNone(gameUrl, this.roomId)
  }
}
export const giftBarrageListProvider = GiftBarrageList.provider('giftBarrageListProvider')
