import type { RoomMicModel } from '../../../../../model/room/room_mic'
import { uidOn } from '../../../../../services/room_manager/room_mic_data_list'
import { authenticationUIDProvider } from '../../../../../services/state_manager/authentication_state'
import { type Pace, useCalmWatch, useWatch } from '../../../../../state/use_state_object'
import type { RoomMicSeatController } from './room_mic_seat_controller'

const pace: Pace = { next: 0 }

/** A seat as it is to be drawn. The user's own is never late: nobody may be heard while he looks muted. */
export function useSeat(controller: RoomMicSeatController): RoomMicModel {
  const drawn = useCalmWatch(controller, pace)
  const own = useWatch(controller, (seat) => uidOn(seat) === authenticationUIDProvider().value && seat)
  return own || drawn
}
