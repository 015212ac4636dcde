import type { ReactNode } from 'react'
import { formatExpired } from '#/extension/ex_date'
import type { UserPropInfoDto } from '#/model/me/prop'
import { UserRoomIdentity } from '#/model/room/room_info'
import { overlay } from '#/overlay/overlay'
import { showStaffSheet } from '#/pages/room/widgets/management/show_staff_sheet'
import { router } from '#/router/app_router'
import { VomoStorePageRoute, VomoVipPageRoute } from '#/router/routes'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { VomoNetworkImage } from '#/widgets/network_image'
import { showCenterToast } from '#/widgets/vomo_toast'
import { BackgroundPreview } from './background_preview'
import {
  voiceRoomBackgroundListProvider,
  voiceRoomBackgroundSelectorProvider,
  voiceRoomVipBackgroundProvider,
} from './room_background'
import { uploadBackground } from './upload_background'

interface Props {
  roomId: string
}

/** Lets the owner or an admin choose the room's background. */
export const showRoomBackgrounds = (roomId: string) =>
  showStaffSheet(roomId, tr('Room background'), <VomoVoiceRoomBackgroundSelectorDialog roomId={roomId} />)

function VomoVoiceRoomBackgroundSelectorDialog({ roomId }: Props) {
  const backgrounds = voiceRoomBackgroundListProvider(roomId)
  const count = useWatch(backgrounds).value?.length ?? 0
  const selected = useWatch(voiceRoomBackgroundSelectorProvider(roomId))
  const vip = useWatch(voiceRoomVipBackgroundProvider(roomId)).value
  const isOwner = useWatch(roomIdentifyProvider(roomId)).value === UserRoomIdentity.owner
  const preview = (prop?: UserPropInfoDto) =>
    void overlay.show((close) => <BackgroundPreview roomId={roomId} prop={prop} close={close} />, {
      label: prop?.name ?? tr('VIP Custom'),
    })
  const own = vip?.backgroundUrl
    ? [
        <Tile key="own" picture={vip.backgroundUrl} isSelected={!!vip.status} onClick={() => preview()}>
          <span className="flex items-center gap-2">
            <AssetGenImage src="assets/images/ic_vip.webp" className="size-18" />
            <span className="bg-linear-to-b from-gold-light to-gold bg-clip-text text-transparent">
              {tr('VIP Custom')}
            </span>
          </span>
        </Tile>,
      ]
    : []
  const tileOf = (prop: UserPropInfoDto) => (
    <Tile key={prop.id} picture={prop.icon} isSelected={prop.id === selected?.id} onClick={() => preview(prop)}>
      <span className="max-w-full truncate">{prop.name}</span>
      <span className="text-white/60">{formatExpired(prop.duration === -1 ? -1 : prop.expireTime)}</span>
    </Tile>
  )
  return (
    <div className="flex min-h-full flex-col">
      <Loaded of={backgrounds} part={(props) => [...own, ...props.map(tileOf)]} empty={<VomoNothingWidget />}>
        {(tiles) => <div className="grid grid-cols-3 gap-x-12 gap-y-16 px-16 py-16">{tiles}</div>}
      </Loaded>
      <button className="reach mx-auto my-12 text-gold sp-14" onClick={() => void router.push(VomoStorePageRoute())}>
        {tr('Store')}
      </button>
      {isOwner && <VipBar roomId={roomId} count={count} />}
    </div>
  )
}

interface TileProps {
  picture: string | null
  isSelected: boolean
  onClick: () => void
  /** Text below the picture, such as the name and the remaining time. */
  children: ReactNode
}

const Tile = ({ picture, isSelected, onClick, children }: TileProps) => (
  <button aria-pressed={isSelected} className="flex min-w-0 flex-col items-center gap-4 sp-12" onClick={onClick}>
    <span className="relative mb-4 block overflow-clip rounded-w-16 bg-white/5">
      <VomoNetworkImage src={picture} width={106} height={160} error={null} />
      <span className="absolute end-8 top-8 flex size-32 items-center justify-center rounded-full bg-white/20">
        <AssetGenImage src="assets/images/ic_outline_scale.webp" className="size-22" />
      </span>
      {isSelected && (
        <AssetGenImage
          src="assets/images/check_fill_complete.webp"
          className="absolute start-1/2 bottom-8 -ms-14 size-28"
        />
      )}
    </span>
    {children}
  </button>
)

/** With this many backgrounds, an owner gets a toast instead of uploading a picture. */
const MAX_BACKGROUNDS = 6
/** Lowest VIP level with which an owner can upload a background picture. */
const MIN_VIP_LEVEL = 3

/** Lets the owner upload a background picture. If their VIP level is too low, opens the VIP page instead. */
function VipBar({ roomId, count }: Props & { count: number }) {
  const level = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.vipLevel ?? 0
  const look =
    'sticky bottom-0 mt-auto flex min-h-56 w-full shrink-0 items-center justify-center px-16 bg-linear-to-r from-[#fff1d6] to-[#f3d29b] font-semibold text-on-gold sp-12'
  if (level < MIN_VIP_LEVEL)
    return (
      <button className={`${look} gap-4`} onClick={() => void router.push(VomoVipPageRoute())}>
        <AssetGenImage src="assets/images/ic_fill_seatlock.webp" className="size-16" />
        {tr('VIP3 or higher can customize for free')}
        <AssetGenImage
          src="assets/images/ic_outline_morearrow_vip.webp"
          isTinted
          matchTextDirection
          className="size-16"
        />
      </button>
    )
  return (
    <div className={`${look} gap-8`}>
      <AssetGenImage src="assets/images/ic_vip.webp" className="size-16 shrink-0" />
      {tr('You can set custom room background')}
      <button
        className="reach h-32 min-w-60 rounded-full bg-white px-12"
        onClick={() =>
          count < MAX_BACKGROUNDS
            ? void uploadBackground(roomId)
            : showCenterToast(tr('You can only set up to 6 custom backgrounds'))
        }
      >
        {tr('Set')}
      </button>
    </div>
  )
}
