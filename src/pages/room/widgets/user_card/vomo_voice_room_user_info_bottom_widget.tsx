import type { AssetImage } from '#/gen/assets'
import { type RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { roomScreenSilenceListProvider } from '#/services/room_manager/room_screen_silence_list'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { staffActions } from './staff_actions'

interface Props {
  roomId: string
  user: RoomUserInfo
  /** True while current data about the user is loading. */
  isLoading: boolean
  /** Closes the profile card. */
  close: () => void
}

/** Buttons with which the owner and admins act on another user, for example to silence them. */
export function VomoVoiceRoomUserInfoBottomWidget({ roomId, user, isLoading, close }: Props) {
  const identity = useWatch(roomIdentifyProvider(roomId)).value
  const myLevel = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.vipLevel ?? 0
  const seats = roomMicDataListProvider(roomId)
  useWatch(seats)
  useWatch(roomScreenSilenceListProvider())
  const isOwner = identity === UserRoomIdentity.owner
  if (!isOwner && identity !== UserRoomIdentity.manager) return null

  const { uid, userLevel } = user.userBase
  const target = { roomId, uid, close }
  const seat = seats.findMicById(uid)
  const isAdmin = user.roomIdentity === UserRoomIdentity.manager
  const isSilenced = !!user.silenceEndTime
  const isBelow = isOwner || user.roomIdentity === UserRoomIdentity.audience

  /**
   * Returns a tap handler that protects VIPs from an action: if the target's VIP level is at least `level` and higher
   * than the signed-in user's, a dialog says so, and nothing else happens.
   */
  const unlessProtected = (level: number, harm: string, act: () => unknown) => () => {
    const vipLevel = userLevel?.vipLevel ?? 0
    if (vipLevel >= level && vipLevel > myLevel) showRestriction(vipLevel, harm)
    else act()
  }
  return (
    <div className="mx-16 flex h-72 justify-between border-black/5 border-t pt-10">
      {isOwner && (
        <Action
          icon={isAdmin ? 'assets/images/ic_user_card_canceladmin.webp' : 'assets/images/ic_user_card_setadmin.webp'}
          label={isAdmin ? tr('Cancel Admin') : tr('Set as Admin')}
          disabled={isLoading}
          onClick={() => staffActions.onTapAdmin(target, user.roomIdentity)}
        />
      )}
      <Action
        icon={isSilenced ? 'assets/images/ic_user_card_unsilence.webp' : 'assets/images/ic_user_card_silence.webp'}
        label={isSilenced ? tr('UnSilence') : tr('Silence')}
        isUnknown={isLoading && user.silenceEndTime === null}
        disabled={isLoading || !isBelow}
        onClick={unlessProtected(4, tr('muted'), () => staffActions.onTapSilence(target, isSilenced))}
      />
      <Action
        icon={seat ? 'assets/images/ic_user_card_leaveseat.webp' : 'assets/images/ic_user_card_seat.webp'}
        label={seat ? tr('Leave Mic') : tr('Invite to mic')}
        disabled={isLoading || (!isBelow && !!seat)}
        onClick={unlessProtected(5, tr('kicked off the mic'), () => staffActions.onTapInviteUpMic(target))}
      />
      <Action
        icon="assets/images/ic_user_card_kickout.webp"
        label={tr('Kick out')}
        disabled={isLoading || !isBelow}
        onClick={unlessProtected(6, tr('kicked out of the room'), () => staffActions.onTapKickOut(target))}
      />
      <Action
        icon={seat?.isMute ? 'assets/images/ic_user_card_mute.webp' : 'assets/images/ic_user_card_mic.webp'}
        label={seat?.isMute ? tr('UnMute') : tr('Mute Mic')}
        disabled={isLoading || !isBelow}
        onClick={() => staffActions.onTapMuteMic(target)}
      />
    </div>
  )
}

interface ActionProps {
  icon: AssetImage
  label: string
  /** Hides the button but keeps its space. Used while it isn't known whether the user is silenced. */
  isUnknown?: boolean
  disabled: boolean
  onClick: () => unknown
}

/** A button that turns grey only 300 ms after it was disabled, so that it doesn't flicker during a short request. */
const Action = ({ icon, label, isUnknown, ...rest }: ActionProps) => (
  <button
    className={`${isUnknown ? 'invisible' : ''} flex w-68 flex-col items-center gap-4 text-center leading-tight transition-[opacity,filter] disabled:opacity-40 disabled:grayscale disabled:delay-300 sp-10`}
    {...rest}
  >
    <AssetGenImage src={icon} className="size-24" />
    {label}
  </button>
)

const showRestriction = (vipLevel: number, harm: string) =>
  VomoGeneralDialog.ask({
    title: (
      <h2 className="pb-20 text-center font-semibold text-white sp-16">
        {trWith('This user is {} and cannot be {}.', <span className="text-gold">{tr('VIP{}', vipLevel)}</span>, harm)}
      </h2>
    ),
    confirm: tr('OK'),
    cancel: '',
  })
