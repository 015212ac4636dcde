import type { ComponentProps } from 'react'
import type { AssetImage } from '#/gen/assets'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { useWatch } from '#/state/use_state_object'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props extends ComponentProps<'button'> {
  roomId: string
  picture: AssetImage
  /** The same picture in gold, for rooms whose owner has a high noble title. */
  golden: AssetImage
}

/** A round picture button in the room's bottom bar. */
export function BottomBarButton({ roomId, picture, golden, children, ...rest }: Props) {
  const isGolden = useWatch(goldenRoomProvider(roomId))
  return (
    <button {...rest} className="reach shrink-0 transition-transform active:scale-90">
      <AssetGenImage src={isGolden ? golden : picture} className="size-36" />
      {children}
    </button>
  )
}
