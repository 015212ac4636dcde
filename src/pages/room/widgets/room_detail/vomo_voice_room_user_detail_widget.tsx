import type { ReactNode } from 'react'
import { UNKNOWN } from '#/extension/ex_int'
import { UserRoomIdentity } from '#/model/room/room_info'
import { voiceRoomBackgroundSelectorProvider } from '#/pages/room/widgets/background/room_background'
import { showRoomBackgrounds } from '#/pages/room/widgets/background/vomo_voice_room_background_selector_dialog'
import { MAX_ADMINS, showRoomAdminList } from '#/pages/room/widgets/management/vomo_voice_room_admin_list_dialog'
import { showRoomManagementDialog } from '#/pages/room/widgets/management/vomo_voice_room_management_dialog'
import { micTitle, showMicLayout } from '#/pages/room/widgets/mic_layout/vomo_voice_room_mic_layout_dialog'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomAdminListProvider } from '#/services/room_manager/room_audience'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { roomModeProvider } from '#/services/room_manager/room_mode'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { RoomLock } from './room_lock'

interface Props {
  roomId: string
  /** Closes the sheet. */
  close: () => void
}

/** The profile of a room. The owner and admins also see its settings. */
export function VomoVoiceRoomUserDetailWidget({ roomId, close }: Props) {
  const info = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const isStaff = identity !== UserRoomIdentity.audience
  if (!info) return null
  return (
    <div className="flex flex-col overflow-y-auto px-16 pt-16 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
      <div className="flex gap-12">
        <VomoNetworkImage src={info.avatar} size={80} className="rounded-w-16" />
        <div className="flex min-w-0 flex-col items-start justify-between py-2">
          <div className="flex max-w-full items-center gap-8">
            <h2 dir="auto" className="truncate font-semibold sp-16">
              {info.title}
            </h2>
            {isStaff && (
              <VomoIconButton
                icon="assets/images/ic_outline_edit_white.webp"
                label={tr('Room Management')}
                className="size-20"
                onClick={() => {
                  close()
                  showRoomManagementDialog(roomId)
                }}
              />
            )}
          </div>
          <div className="flex items-center gap-6">
            <span className="flex h-18 items-center gap-3 rounded-full bg-linear-to-r from-[#a45cff] to-[#7a3df0] px-8 leading-none sp-10">
              <AssetGenImage src="assets/images/icon_live.webp" className="size-10" />
              {tr('Chat')}
            </span>
            <VomoCountryWidget countryCode={info.country} />
          </div>
          <VomoUserIdWidget id={info.roomNo} hasPrettyNo={info.hasPrettyNo} showCopy className="text-white/60 sp-12" />
        </div>
      </div>
      <p dir="auto" className="mt-16 line-clamp-4 shrink-0 whitespace-pre-line text-white/60 sp-13">
        {info.roomDesc}
      </p>
      {isStaff && <Settings roomId={roomId} close={close} />}
    </div>
  )
}

function Settings({ roomId, close }: Props) {
  const admins = useWatch(roomAdminListProvider(roomId)).value?.length ?? UNKNOWN
  const background = useWatch(voiceRoomBackgroundSelectorProvider(roomId))?.name
  const seats = useWatch(roomMicDataListProvider(roomId)).value?.length
  const mode = useWatch(roomModeProvider(roomId)).value
  const opening = (show: (roomId: string) => void) => () => {
    close()
    show(roomId)
  }
  return (
    <div className="mt-16 border-white/10 border-t pt-8">
      <RoomLock roomId={roomId} />
      <Row label={tr('Room Admin')} onClick={opening(() => showRoomAdminList(roomId, 'admin'))}>
        <bdi>{`${admins}/${MAX_ADMINS}`}</bdi>
      </Row>
      <Row label={tr('Room background')} onClick={opening(showRoomBackgrounds)}>
        {background}
      </Row>
      <Row label={tr('Block List')} onClick={opening(() => showRoomAdminList(roomId, 'block'))} />
      <Row label={tr('Silence')} onClick={opening(() => showRoomAdminList(roomId, 'silence'))} />
      {!mode && (
        <Row label={tr('Mic Layout')} onClick={opening(showMicLayout)}>
          {micTitle(seats)}
        </Row>
      )}
    </div>
  )
}

interface RowProps {
  label: string
  onClick: () => void
  /** Current value of the setting. */
  children?: ReactNode
}

const Row = ({ label, onClick, children }: RowProps) => (
  <button className="flex h-48 w-full items-center gap-8 text-start sp-14" onClick={onClick}>
    <span className="grow">{label}</span>
    <span className="max-w-150 truncate text-white/60 sp-12">{children}</span>
    <AssetGenImage src="assets/images/icon_morearrow.webp" matchTextDirection className="size-16" />
  </button>
)
