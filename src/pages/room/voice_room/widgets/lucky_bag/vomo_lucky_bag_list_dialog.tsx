import { useEffect } from 'react'
import { formatDurationFromSeconds } from '#/extension/ex_int'
import { luckyBagListProvider } from '#/services/room_manager/lucky_bag/lucky_bag_list'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { showLuckyBagSheet } from './lucky_bag_sheet'

/** Shows the lucky bags that wait in the room, each with the time until it opens. Closes when none is left. */
export const showLuckyBagList = (roomId: string) =>
  showLuckyBagSheet(tr('Lucky Box'), 'h-356', (close) => <VomoLuckyBagListDialog roomId={roomId} close={close} />)

function VomoLuckyBagListDialog({ roomId, close }: { roomId: string; close: () => void }) {
  const bags = useWatch(luckyBagListProvider(roomId)).value
  const isOver = bags?.length === 0
  useEffect(() => {
    if (isOver) close()
  }, [isOver, close])
  return (
    <ul className="grid grid-cols-4 gap-y-16 overflow-y-auto px-16 pb-16">
      {bags?.map(({ id, deadline }) => (
        <li key={id} className="flex flex-col items-center gap-4">
          <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="size-64" />
          <TimeLeft deadline={deadline} />
        </li>
      ))}
    </ul>
  )
}

const TimeLeft = ({ deadline }: { deadline: number }) => (
  <time className="rounded-full bg-black/40 px-8 tabular-nums sp-12">
    {formatDurationFromSeconds(useSecondsLeft(deadline))}
  </time>
)
