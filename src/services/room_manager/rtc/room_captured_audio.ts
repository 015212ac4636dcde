import { StateObject } from '#/state/state_object'

/** The volume of each speaker in the room by user id, from 0 (silent) to 255. */
export class RoomCapturedAudio extends StateObject<ReadonlyMap<string, number>> {
  build(): ReadonlyMap<string, number> {
    return new Map()
  }
}
export const roomCapturedAudioProvider = RoomCapturedAudio.provider('roomCapturedAudioProvider')
