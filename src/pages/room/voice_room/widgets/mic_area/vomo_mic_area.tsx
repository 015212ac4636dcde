import type { ReactNode } from 'react'
import { Boundary } from '#/overlay/boundary'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '#/state/use_state_object'
import { VomoGameMicAreaWidget } from './vomo_game_mic_area'
import { VomoMicSeatWidget } from './vomo_mic_seat'

/** The seats of the room. While a game is open, shows that game instead, with a row of small seats above it. */
export function VomoMicAreaWidget({ roomId }: { roomId: string }) {
  const { currentSelectState, lobbyType } = useWatch(roomMicAreaStateControllerProvider())
  const count = useWatch(roomMicDataListProvider(roomId), ({ value }) => value?.length ?? 8)
  return (
    <div className="relative flex min-h-0 flex-col overflow-x-clip overflow-y-auto pt-12 pb-8">
      {currentSelectState ? (
        <VomoGameMicAreaWidget roomId={roomId} modelType={lobbyType} />
      ) : (
        <SeatGrid count={count}>
          {(position, isLarge) => <VomoMicSeatWidget roomId={roomId} position={position} isLarge={isLarge} />}
        </SeatGrid>
      )}
    </div>
  )
}

interface GridProps {
  count: number
  children: (position: number, isLarge: boolean) => ReactNode
}

/** Arranges seats in rows. With 12 seats, the first two are larger and have a row of their own. */
export function SeatGrid({ count, children }: GridProps) {
  const seats = Array.from({ length: count }, (_, position) => position)
  const first = count === 12 ? seats.splice(0, 2) : []
  const seat = (position: number) => <Boundary key={position}>{children(position, first.includes(position))}</Boundary>
  return (
    <>
      {first.length > 0 && <div className="mb-4 flex justify-center gap-46">{first.map(seat)}</div>}
      <div className={`flex flex-wrap justify-center gap-y-4 ${count === 8 ? 'gap-x-12' : 'gap-x-4'}`}>
        {seats.map(seat)}
      </div>
    </>
  )
}
