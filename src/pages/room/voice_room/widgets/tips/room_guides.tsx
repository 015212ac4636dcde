import type { ReactNode } from 'react'
import { UserRoomIdentity } from '#/model/room/room_info'
import { overlay } from '#/overlay/overlay'
import { VoiceRoomPageRoute } from '#/router/routes'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { whenUserIsFree } from '#/utils/when_user_is_free'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'

/** Visits to rooms in which the user was already invited by `inviteToTakePart`. */
const invitedVisits = new WeakSet<object>()

/**
 * Invites the user to take a seat after 5 seconds, and to follow the room 25 seconds later, unless they have done so.
 * Both wait until the user isn't busy. Runs once per visit, and never for the owner.
 */
export async function inviteToTakePart(roomId: string): Promise<void> {
  const stay = roomManagerProvider().state
  if (!stay || invitedVisits.has(stay) || roomIdentifyProvider(roomId).value === UserRoomIdentity.owner) return
  invitedVisits.add(stay)
  const isStillHere = () => roomManagerProvider().state === stay
  await wait(5000)
  await whenUserIsFree(VoiceRoomPageRoute.path)
  if (isStillHere() && !roomMicDataListProvider(roomId).mySeat)
    showForAWhile((close) => <VomoRoomUpMicTipsLayer roomId={roomId} close={close} />, 'show_guide_up_mic')
  await wait(25_000)
  await whenUserIsFree(VoiceRoomPageRoute.path)
  const isMine = myUserInfoProvider().value?.userBaseInfo.roomId === roomId
  if (isStillHere() && !isMine && roomInfoDataProvider(roomId).value?.detailInfo.isFollow === false)
    showForAWhile((close) => <VomoRoomCollectionTipsLayer roomId={roomId} close={close} />, 'show_collection_room')
}

function showForAWhile(view: (close: () => void) => ReactNode, tag: string): void {
  const { close } = overlay.show(view, { alignment: 'bottom', tag })
  setTimeout(close, 5000)
}

interface Props {
  roomId: string
  close: () => void
}

const useOwner = (roomId: string) => {
  const uid = useWatch(roomInfoDataProvider(roomId)).value?.detailInfo.roomUid
  return useWatch(uid ? userInfoProvider(uid) : undefined)?.value?.userBaseInfo
}

const card = 'mx-12 mb-24 w-351 rounded-w-20 bg-white text-black'
const ember = 'rounded-full bg-linear-to-br from-[#dd441b] via-[#f06142] to-[#dd441b] text-white sp-15'

/** A dialog that invites the user to take a seat. */
function VomoRoomUpMicTipsLayer({ roomId, close }: Props) {
  const owner = useOwner(roomId)
  const join = () => {
    close()
    void roomMicDataListProvider(roomId).upMicLeisureMic()
  }
  return (
    <div className="pb-safe">
      <div className={`relative flex flex-col items-center px-24 pt-50 pb-20 ${card}`}>
        <span className="absolute -top-41 rounded-full bg-[#dd441c] p-2">
          <VomoAvatarWidget avatar={owner?.avatar} gender={owner?.gender} size={78} />
        </span>
        <VomoIconButton
          icon="assets/images/ic_outline_close02.webp"
          label={tr('Close')}
          isTinted
          className="absolute! end-16 top-16 size-16"
          onClick={close}
        />
        <Nick of={owner} />
        <h2 className="mt-10 line-clamp-3 text-center text-[#f95b2b] sp-16">{tr('Join my party on mic')}</h2>
        <button className={`mt-20 h-44 w-full font-bold active:brightness-90 ${ember}`} onClick={join}>
          {tr('Join Now')}
        </button>
      </div>
    </div>
  )
}

/** A dialog that invites the user to follow the room. */
function VomoRoomCollectionTipsLayer({ roomId, close }: Props) {
  const owner = useOwner(roomId)
  const follow = () => {
    close()
    void roomInfoDataProvider(roomId).follow()
  }
  return (
    <div className="pb-safe">
      <div className={`flex items-center gap-10 p-12 ${card}`}>
        <span className="shrink-0 rounded-full bg-[#dd441c] p-2">
          <VomoAvatarWidget avatar={owner?.avatar} gender={owner?.gender} size={58} />
        </span>
        <div className="flex min-w-0 grow flex-col items-start">
          <Nick of={owner} />
          <h2 className="line-clamp-3 text-[#f95b2b] sp-12">{tr('Follow my party to get notification')}</h2>
        </div>
        <button className={`h-36 w-114 shrink-0 active:brightness-90 ${ember}`} onClick={follow}>
          {tr('Follow')}
        </button>
      </div>
    </div>
  )
}

const Nick = ({ of: user }: { of: ReturnType<typeof useOwner> }) => (
  <VomoNikeTextWidget
    colors={user?.userLevel?.vipColor}
    className="max-w-full truncate font-bold brightness-70 saturate-150 sp-16"
  >
    {user?.nick}
  </VomoNikeTextWidget>
)
