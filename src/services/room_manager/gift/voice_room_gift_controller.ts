import { LuckBigPayload } from '#/model/gift/banner'
import { RoomScreenGiftMsg, SendType } from '#/model/gift/room_gift'
import type { LongLinkMsg } from '#/model/long_link/long_link_msg'
import { RoomGiftStreamUpdateModel } from '#/model/room/room_push'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomMicSeatControllerProvider } from '#/services/room_manager/mic_area/room_mic_seat_controller'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import type { Unsubscribe } from '#/state/notifier'
import { giftBigEffectEnabledControllerProvider, giftEffectEnabledControllerProvider } from './effect_switches'
import { giftBulletProvider } from './gift_bullet'
import { giftFlowingQueueProvider } from './gift_flowing_queue'
import { luckyGiftControllerProvider, luckyNumControllerProvider } from './lucky_controllers'
import { outdatedGiftsProvider } from './outdated_gifts'
import { allRoomGiftControllerProvider, roomGiftControllerProvider } from './room_gift_controller'
import { sendGiftMaxNumProvider } from './send_gift_max_num'

/** Value of `giftType` for small gifts. Their pictures fly to the receivers, and their animations play on the seats. */
const SMALL = 2
/** The queues with the notices and animations of gifts in a room. */
const stages = [
  giftFlowingQueueProvider,
  giftBulletProvider,
  roomGiftControllerProvider,
  allRoomGiftControllerProvider,
  luckyGiftControllerProvider,
  luckyNumControllerProvider,
]

/**
 * Receives the gifts that are given in the room, and adds each one to the queues that show it: as a notice, a flying
 * picture or an animation. Ignores them while the app is in the background.
 */
export class VoiceRoomGiftController extends RoomState<void> {
  #weekValue = 0
  #stopWaiting: Unsubscribe | undefined
  #hasWeekValue = false

  build(): void {
    const { roomId } = this
    for (const provider of stages) this.onDispose(provider(roomId).listen())
    // Clears the queues when the page closes. Otherwise, old gifts would play when the user comes back.
    const clear = (isInRoom: boolean) => isInRoom || stages.forEach((provider) => provider(roomId).invalidate())
    this.onDispose(isInRoomProvider().listen(clear))

    const isNew = (message: LongLinkMsg) => !outdatedGiftsProvider(roomId).shouldIgnore(message)
    this.onPush('roomScreenSendGiftComboEvent', RoomScreenGiftMsg, (gift, message) => {
      if (isNew(message)) this.receiveGift(this.#showsLuck ? gift : gift.copyWith({ isHideLuckyGift: true }))
    })
    this.onPush('LuckyGiftSendMsg', RoomScreenGiftMsg, (gift, message) => {
      if (isNew(message) && this.#showsLuck) this.receiveGift(gift)
    })
    this.onPush('LuckyGiftBigMultiple', LuckBigPayload, (win, { msgId }) => {
      if (this.#isSeen && !deviceDataProvider().state?.isVersionAuditing)
        luckyGiftControllerProvider(roomId).addGift(win, msgId)
    })
    this.onPush('RoomGiftStreamUpdateEvent', RoomGiftStreamUpdateModel, ({ roomWeekVal }) =>
      this.#updateWeekValue(roomWeekVal),
    )
  }

  receiveGift(message: RoomScreenGiftMsg): void {
    const { event, gift, sendType, uid, userInfo, isLuckyGift, totalGiftCount } = message
    const { icon, animationUrl } = gift
    const { roomId } = this
    if (!this.#isSeen || message.roomId !== roomId) return
    if (gift.isCombo === 1 && userInfo.uid > 0) {
      const former = giftFlowingQueueProvider(roomId).add(message)
      if (isLuckyGift && former !== undefined)
        luckyNumControllerProvider(roomId).addCombo(userInfo, totalGiftCount, former)
    }
    if (event === 'LuckyGiftSendMsg') return

    const isSmall = gift.giftType === SMALL
    const isForRoom = sendType === SendType.onRoom
    if (giftBigEffectEnabledControllerProvider().isOn) {
      if (isSmall || (!isForRoom && !animationUrl)) this.#fly(message)
      if (!isSmall && animationUrl) void roomGiftControllerProvider(roomId).addQueue(animationUrl, uid)
      if (!isSmall && !animationUrl && isForRoom) void allRoomGiftControllerProvider(roomId).addQueue(icon, uid)
    }
    if (isSmall && (isForRoom || sendType === SendType.onMic) && giftEffectEnabledControllerProvider().isOn)
      void allRoomGiftControllerProvider(roomId).addQueue(icon, uid)
  }

  #fly({ gift, uid, uids, giftCount }: RoomScreenGiftMsg) {
    const bullets = giftBulletProvider(this.roomId)
    const onArrival = (receiver: number) => {
      const seat = roomMicDataListProvider(this.roomId).findMicById(receiver)
      if (gift.giftType === SMALL && gift.animationUrl && seat)
        roomMicSeatControllerProvider(this.roomId, seat.position).addGiftAnimation(gift.animationUrl)
    }
    const info = { icon: gift.icon, uids, isSelf: isMe(uid), onArrival, flying: 0 }
    bullets.show(info)
    this.after(500, () => bullets.launch(info, Math.min(giftCount, sendGiftMaxNumProvider().value || giftCount)))
  }

  /** Updates the room's weekly gift value. The first one is shown at once, later ones at most every 2.5 seconds. */
  #updateWeekValue(value: number) {
    this.#weekValue = value
    const apply = () => {
      this.#stopWaiting = undefined
      this.#hasWeekValue = true
      roomInfoDataProvider(this.roomId).updateRoomGiftWeekVal(this.#weekValue)
    }
    if (this.#hasWeekValue) this.#stopWaiting ??= this.after(2500, apply)
    else apply()
  }

  get #isSeen() {
    return isInRoomProvider().state && !lifecycleStateProvider().isInBackground
  }

  /**
   * Whether notices show the coins that lucky gifts have won. False unless the server offers the game "Treasure" in the
   * room.
   */
  get #showsLuck() {
    if (deviceDataProvider().state?.isVersionAuditing) return false
    return functionGameControllerProvider(this.roomId).isContain(VomoGameMicAreaModelType.gameMining, 1)
  }
}
export const voiceRoomGiftControllerProvider = VoiceRoomGiftController.provider('voiceRoomGiftControllerProvider')
