import { StateObject } from '#/state/state_object'

/** How loud everybody in the room speaks, by uid; 0 for silence. */
export class RoomCapturedAudio extends StateObject<ReadonlyMap<string, number>> {
  build(): ReadonlyMap<string, number> {
    return new Map()
  }
}
export const roomCapturedAudioProvider = RoomCapturedAudio.provider('roomCapturedAudioProvider')
