import { isAgent } from '#/model/me/base_user_info'
import { showStaffSheet } from '#/pages/room/widgets/management/show_staff_sheet'
import { router } from '#/router/app_router'
import { VomoVipPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'

/** Possible numbers of seats in a room. The server numbers these layouts from 1. */
const layouts = [4, 8, 10, 12, 15, 20] as const

/**
 * Returns the name of the layout with `count` seats. For an unknown or undefined number, that is the name of the one
 * with 4 seats.
 */
export function micTitle(count: number | undefined): string {
  if (count === 8) return tr('Partner {} Mic', 8)
  return count && count > 8 && layouts.some((known) => known === count)
    ? tr('Chat {} Mic', count)
    : tr('Normal {} Mic', 4)
}

/**
 * Lets the owner or an admin choose how many seats the room has. For users who aren't VIPs, layouts with more than 8
 * seats (for agents: with 20) lead to the VIP page instead.
 */
export const showMicLayout = (roomId: string) =>
  showStaffSheet(roomId, tr('Mic Layout'), (close) => <VomoVoiceRoomMicLayoutDialog roomId={roomId} close={close} />)

interface Props {
  roomId: string
  close: () => void
}

function VomoVoiceRoomMicLayoutDialog({ roomId, close }: Props) {
  const current = useWatch(roomMicDataListProvider(roomId)).value?.length
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo

  const offerVip = async () => {
    const message = tr('Become a VIP, you can switch this mode')
    const options = { message, confirmTitle: tr('Deactivation'), clickMaskDismiss: true }
    if (!(await VomoMessagePopUp.show(tr('Tips'), 'row', options))) return
    void router.push(VomoVipPageRoute())
    close()
  }
  const choose = async (micType: number) => {
    const message = tr('Some users may removed from the mic')
    const options = { message, confirmTitle: tr('Confirm'), clickMaskDismiss: true }
    if (!(await VomoMessagePopUp.show(tr('Confirm changing microphone layout?'), 'row', options))) return
    const change = (roomId: string, micType: number) => roomMicDataListProvider(roomId).micAdjust(micType)
    if (await act('layout', [roomId, micType], change)) close()
  }
  return (
    <div className="grid grid-cols-3 gap-12 px-16 pt-16">
      {layouts.map((count, i) => {
        const isVip = count === 20 || (count > 8 && !isAgent(me?.roleType))
        const isCurrent = count === current
        return (
          <button
            key={count}
            aria-label={micTitle(count)}
            aria-pressed={isCurrent}
            className="aspect-53/76"
            onClick={() => {
              if (isVip && !me?.userLevel?.vipLevel && !isCurrent) void offerVip()
              else if (!isCurrent) void choose(i + 1)
            }}
          >
            <AssetGenImage src={`assets/images/icon_mic_${count}.webp`} className="size-full object-contain" />
            {isVip && <AssetGenImage src="assets/images/icon_mic_vip.webp" className="absolute start-0 top-0 h-18" />}
            {isCurrent && (
              <AssetGenImage
                src={`assets/images/check_fill_complete${isVip ? '_vip' : ''}.webp`}
                className="absolute end-4 top-4 size-20"
              />
            )}
          </button>
        )
      })}
    </div>
  )
}
