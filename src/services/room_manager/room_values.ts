import { AsyncStateObject, StateObject } from '../../state/state_object'
import { HomeApi } from '../api/home_api'
import { RoomApi } from '../api/room_api'
import { roomManagerProvider } from './room_manager'
import { AsyncRoomState } from './room_state'

/** 0 for a normal room. In a game mode, the seats keep their layout. */
export class RoomMode extends AsyncRoomState<number> {
  build(): Promise<number> {
    return RoomApi.getRoomMode(this.roomId)
  }
}
export const roomModeProvider = RoomMode.provider('roomModeProvider')

/** How popular the current room is. */
export class RoomHot extends StateObject<number> {
  build(): number {
    void this.#load(roomManagerProvider().currentRoomID)
    return 0
  }

  async #load(roomId: string) {
    const score = roomId && (await RoomApi.getHotScore(roomId))
    if (score) this.state = score
  }
}
export const roomHotProvider = RoomHot.provider('roomHotProvider')

/** How many bullets one gift may show; 0 for no limit. */
export class SendGiftMaxNum extends AsyncStateObject<number> {
  async build(): Promise<number> {
    return Number.parseInt((await HomeApi.getSendGiftMaxNum()) ?? '') || (this.value ?? 0)
  }
}
export const sendGiftMaxNumProvider = SendGiftMaxNum.provider('sendGiftMaxNumProvider', { keepAlive: true })

/** How the room counts its charm values. */
export class DigitalCurrencyNotifier extends StateObject<number> {
  build(): number {
    return 1
  }
}
export const digitalCurrencyControllerProvider = DigitalCurrencyNotifier.provider('digitalCurrencyControllerProvider', {
  keepAlive: true,
})

export interface Point {
  readonly x: number
  readonly y: number
}

/** Where on the screen the seats are, in pixels. Seat 0 has entry 1. */
export class MicPosition extends StateObject<readonly Point[]> {
  build(): readonly Point[] {
    return Array(50).fill({ x: innerWidth / 2, y: (38 * innerWidth) / 375 })
  }

  setPosition(point: Point, seat: number): void {
    this.state = this.state.with(seat + 1, point)
  }
}
export const micPositionProvider = MicPosition.provider('micPositionProvider')
