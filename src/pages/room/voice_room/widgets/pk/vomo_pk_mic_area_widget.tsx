/*
 * Lays out the room's seats as a picker for PK participants. The grid component decides the
 * arrangement and calls back for each position, and each seat reads the chosen user IDs from the
 * shared PK setting. A tap only reports the user to that setting, and the mark appears when the
 * watched setting changes, so no selection is stored here.
 */
import type { RoomMicModel } from '#/model/room/room_mic'
import { SeatGrid } from '#/pages/room/voice_room/widgets/mic_area/vomo_mic_area'
import { placeholderSeats, roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '#/state/use_state_object'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { pkSettingDataProvider } from './pk_setting_data'

/** The seats of the room, on which the user selects the participants of a PK. */
export function VomoPKMicAreaWidget({ roomId }: { roomId: string }) {
  // Until the seat list has loaded, placeholders keep the grid filled.
  const { value: seats = placeholderSeats } = useWatch(roomMicDataListProvider(roomId))
  return (
    <div>
      <SeatGrid count={seats.length}>
        {(position, isLarge) => <VomoPKMicSeatWidget roomId={roomId} seat={seats[position]!} isLarge={isLarge} />}
      </SeatGrid>
    </div>
  )
}

interface Props {
  roomId: string
  seat: RoomMicModel
  isLarge: boolean
}

function VomoPKMicSeatWidget({ roomId, seat: { position, isLock, roomUserBaseDto }, isLarge }: Props) {
  const { pkType, uids } = useWatch(pkSettingDataProvider(roomId))
  const user = roomUserBaseDto?.userBase
  // The check for a user comes first, so an empty seat never counts as chosen.
  const isChosen = user !== undefined && uids.includes(user.uid)
  // The first chosen user is red in a PK between two, and the second is blue. In the other kind
  // everyone gets the blue mark. The value matters only when `isChosen` is true, so an empty seat
  // matching an empty selection, undefined on both sides, has no effect.
  const isRed = pkType === 'double' && user?.uid === uids[0]
  const size = isLarge ? 56 : 48
  // The lock icon is shown only for a seat without a user. Positions count from 0, so position 0
  // is labelled 1.
  return (
    <div className={`flex flex-col items-center gap-4 pt-8 text-white/60 sp-10 ${isLarge ? 'w-76' : 'w-68'}`}>
      {user ? (
        <button
          aria-label={user.nick}
          aria-pressed={isChosen}
          className="reach rounded-full"
          onClick={() => pkSettingDataProvider(roomId).onSelected(user.uid)}
        >
          <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={size} />
          {isChosen && (
            <span className="absolute inset-0 flex items-center justify-center rounded-full bg-black/50">
              <AssetGenImage
                src={isRed ? 'assets/images/ic_pk_red_selected.webp' : 'assets/images/ic_pk_blue_selected.webp'}
                className="size-20"
              />
            </span>
          )}
        </button>
      ) : (
        <AssetGenImage
          src={isLock ? 'assets/images/ic_mic_seat_locked.webp' : 'assets/images/ic_mic_seat_normal.webp'}
          className={isLarge ? 'size-56' : 'size-48'}
        />
      )}
      {position + 1}
    </div>
  )
}
