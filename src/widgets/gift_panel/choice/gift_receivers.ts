import type { RoomMicModel } from '#/model/room/room_mic'
import { UserApi } from '#/services/api/user_api'
import {
  roomMicDataListProvider,
  uidOn,
  voiceRoomOnMicUserListProvider,
} from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomOnlineUserCountProvider } from '#/services/room_manager/room_audience'
import { RoomState } from '#/services/room_manager/room_state'
import { isMe } from '#/services/state_manager/authentication_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'

/**
 * True if users may send gifts to themselves. Until the server has responded, this is the setting from the start of the
 * application.
 */
export class GiftCanSendSelf extends StateObject<boolean> {
  build(): boolean {
    void this.keepAliveDuring(this.refresh())
    return deviceDataProvider().state?.sendGiftByOneself ?? true
  }

  async refresh(): Promise<void> {
    try {
      this.state = await UserApi.getUserCanSendSelf()
    } catch (error) {
      Logger.network('api_request_failed', 'GiftCanSendSelf refresh error', error)
    }
  }
}
export const giftCanSendSelfProvider = GiftCanSendSelf.provider('giftCanSendSelfProvider')

/**
 * Occupied seats whose users can receive a gift. The user's own seat is only included if they may send gifts to
 * themselves.
 */
export class GiftCandidates extends RoomState<readonly RoomMicModel[]> {
  build(): readonly RoomMicModel[] {
    const seats = this.watch(voiceRoomOnMicUserListProvider(this.roomId))
    const canSendSelf = this.watch(giftCanSendSelfProvider())
    return canSendSelf ? seats : seats.filter((seat) => !isMe(uidOn(seat)))
  }
}
export const giftCandidatesProvider = GiftCandidates.provider('giftCandidatesProvider')

/** Number of users in the room who can receive a gift. It is null until the number of users is known. */
export class GiftAudience extends RoomState<number | null> {
  build(): number | null {
    const count = this.watch(roomOnlineUserCountProvider(this.roomId))
    const canSendSelf = this.watch(giftCanSendSelfProvider())
    return count === null ? null : Math.max(0, canSendSelf ? count : count - 1)
  }
}
export const giftAudienceProvider = GiftAudience.provider('giftAudienceProvider')

export type GiftTarget = 'all_mic' | 'all_room' | 'select'

/**
 * Group that gets the gift: at first all users on a seat, or the whole room if the seats are empty. After that, only
 * the user changes it: if everybody leaves their seats, a gift for them must not go to the whole room.
 */
export class SelectedGiftTarget extends RoomState<GiftTarget> {
  build(): GiftTarget {
    const isEmpty = roomMicDataListProvider(this.roomId).isKnown && !giftCandidatesProvider(this.roomId).state.length
    return isEmpty ? 'all_room' : 'all_mic'
  }
}
export const selectedGiftTargetProvider = SelectedGiftTarget.provider('selectedGiftTargetProvider')

/** Ids of the users on a seat who will receive the gift. Empty if it goes to the whole room. */
export class SelectedGiftUsers extends RoomState<readonly number[]> {
  #picked: readonly number[] = []

  build(): readonly number[] {
    const target = this.watch(selectedGiftTargetProvider(this.roomId))
    this.watch(giftCandidatesProvider(this.roomId))
    if (target === 'all_room') return []
    return target === 'all_mic' ? this.#seated : this.#picked.filter((uid) => this.#seated.includes(uid))
  }

  /**
   * Adds a user to the receivers, or removes them. If the gift was for all users on a seat, it is now only for this
   * user.
   */
  toggle(uid: number): void {
    const state = selectedGiftTargetProvider(this.roomId).state === 'all_mic' ? [] : this.state
    const picked = state.includes(uid) ? state.filter((other) => other !== uid) : [...state, uid]
    this.#pick(picked, picked.length === this.#seated.length ? 'all_mic' : 'select')
  }

  choose(target: GiftTarget): void {
    this.#pick(this.#seated.slice(0, 1), target)
  }

  get #seated() {
    return giftCandidatesProvider(this.roomId).state.map((seat) => uidOn(seat)!)
  }

  #pick(picked: readonly number[], target: GiftTarget) {
    this.#picked = picked
    selectedGiftTargetProvider(this.roomId).state = target
    this.invalidate()
  }
}
export const selectedGiftUsersProvider = SelectedGiftUsers.provider('selectedGiftUsersProvider')
