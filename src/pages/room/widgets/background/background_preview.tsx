import type { UserPropInfoDto } from '#/model/me/prop'
import { UserRoomIdentity } from '#/model/room/room_info'
import { act } from '#/services/actions'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import {
  voiceRoomBackgroundSelectorProvider,
  voiceRoomVipBackgroundProvider,
  wearBackground,
  wearVipBackground,
} from './room_background'
import { uploadBackground } from './upload_background'

interface Props {
  roomId: string
  /** A background that the owner has got as an item. Undefined for the picture that the owner has uploaded. */
  prop?: UserPropInfoDto | undefined
  close: () => void
}

/** Shows a background in full size, with a button to use it in the room or to stop using it. */
export function BackgroundPreview({ roomId, prop, close }: Props) {
  const selected = useWatch(voiceRoomBackgroundSelectorProvider(roomId))
  const vip = useWatch(voiceRoomVipBackgroundProvider(roomId)).value
  const isOwner = useWatch(roomIdentifyProvider(roomId)).value === UserRoomIdentity.owner
  const isWorn = prop ? prop.id === selected?.id : !!vip?.status
  const picture = prop ? prop.animationUrl || prop.icon : vip?.backgroundUrl

  const wear = async () => {
    const change = (roomId: string, prop: UserPropInfoDto | undefined, isWorn: boolean) =>
      prop ? wearBackground(roomId, prop, isWorn) : wearVipBackground(roomId, isWorn)
    if (await act('background', [roomId, prop, !isWorn], change, { done: tr('Success') })) close()
  }
  return (
    <div className="relative h-[min(calc(525*var(--w)),85cqh)] w-295 overflow-clip rounded-w-24 bg-page">
      {picture && <VomoEffectPlayer key={picture} src={picture} loop />}
      <VomoIconButton
        icon="assets/images/backpack_preview_close.webp"
        label={tr('Close')}
        className="absolute end-12 top-12 size-32"
        onClick={close}
      />
      <div className="absolute inset-x-0 bottom-24 flex justify-center gap-10 px-16">
        <VomoEmberButton
          className={`max-w-220 grow ${isWorn ? 'bg-main-gray bg-none text-black/60!' : ''}`}
          onClick={wear}
        >
          {isWorn ? tr('Wearing') : tr('Wear')}
        </VomoEmberButton>
        {!prop && isOwner && (
          <VomoEmberButton className="grow" onClick={() => uploadBackground(roomId)}>
            {tr('Set')}
          </VomoEmberButton>
        )}
      </div>
    </div>
  )
}
