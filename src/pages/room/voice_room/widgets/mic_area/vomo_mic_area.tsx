import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { Boundary } from '#/overlay/boundary'
import { micPositionProvider } from '#/services/room_manager/mic_area/mic_position'
import { roomMicAreaStateControllerProvider } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '#/state/use_state_object'
import { VomoGameMicAreaWidget } from './vomo_game_mic_area'
import { VomoMicSeatWidget } from './vomo_mic_seat'

/** The seats of the room, or its game. */
export function VomoMicAreaWidget({ roomId }: { roomId: string }) {
  const { currentSelectState, lobbyType } = useWatch(roomMicAreaStateControllerProvider())
  const count = useWatch(roomMicDataListProvider(roomId), ({ value }) => value?.length ?? 8)
  const area = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const observer = new ResizeObserver(() => reportPositions(area.current!))
    observer.observe(area.current!)
    return () => observer.disconnect()
  }, [count, currentSelectState])
  return (
    <div
      ref={area}
      className="relative flex min-h-0 flex-col overflow-x-clip overflow-y-auto pt-12 pb-8"
      onScroll={({ currentTarget }) => reportPositions(currentTarget)}
    >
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

/** Seats fill rows of as many as there is room for. Of twelve, the first two stand before the others. */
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

/** Gifts fly there. A page that is just sliding in counts as being in its place. */
function reportPositions(area: HTMLElement) {
  for (const seat of area.querySelectorAll<HTMLElement>('[data-seat]')) {
    let [x, y] = [seat.offsetWidth / 2, -5]
    for (let box: Element | null = seat; box instanceof HTMLElement; box = box.offsetParent) {
      x += box.offsetLeft
      y += box.offsetTop - (box === area ? area.scrollTop : 0)
    }
    micPositionProvider().setPosition({ x, y }, Number(seat.dataset.seat))
  }
}
