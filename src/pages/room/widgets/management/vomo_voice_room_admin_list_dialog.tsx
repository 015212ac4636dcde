import { UNKNOWN } from '#/extension/ex_int'
import { type RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { roomAdminListProvider } from '#/services/room_manager/room_audience'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { LazyRow } from '#/widgets/list_view/lazy_row'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNothingWidget } from '#/widgets/list_view/vomo_nothing_widget'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { roomBlackListProvider, roomSilenceListProvider } from './room_lists'
import { showStaffSheet } from './show_staff_sheet'

export type VomoRoomAdminListType = 'admin' | 'block' | 'silence'

interface Kind {
  list: typeof roomAdminListProvider | typeof roomBlackListProvider | typeof roomSilenceListProvider
  remove: (roomId: string, uid: number) => Promise<unknown>
  /** Text with the name of the person who put the user on the list. Undefined for admins. */
  by?: Text
}
const END_SILENCE = 2

/** The lists of admins, blocked users and silenced users, and how to remove a user from each. */
const kinds: Readonly<Record<VomoRoomAdminListType, Kind>> = {
  admin: { list: roomAdminListProvider, remove: RoomApi.removeManager },
  block: { list: roomBlackListProvider, remove: RoomApi.removeRoomBlack, by: 'out from:{}' },
  silence: {
    list: roomSilenceListProvider,
    remove: (roomId, uid) => RoomApi.roomSilence(roomId, END_SILENCE, uid),
    by: 'off mic:{}',
  },
}

interface Props {
  roomId: string
  type: VomoRoomAdminListType
}

/**
 * Shows the room's admins, blocked users or silenced users, with buttons to remove them from the list. Only the owner
 * can remove admins.
 */
export function showRoomAdminList(roomId: string, type: VomoRoomAdminListType): void {
  const title = { admin: <AdminTitle roomId={roomId} />, block: tr('Block List'), silence: tr('Silence') }[type]
  showStaffSheet(roomId, title, <VomoVoiceRoomAdminListDialog roomId={roomId} type={type} />)
}

/** Maximum number of admins in a room. It is only shown: no code here enforces it. */
export const MAX_ADMINS = 10

function AdminTitle({ roomId }: { roomId: string }) {
  const admins = useWatch(roomAdminListProvider(roomId)).value
  return (
    <>
      {tr('Room Admin')} <bdi>{`(${admins?.length ?? UNKNOWN}/${MAX_ADMINS})`}</bdi>
    </>
  )
}

function VomoVoiceRoomAdminListDialog({ roomId, type }: Props) {
  const isOwner = useWatch(roomIdentifyProvider(roomId)).value === UserRoomIdentity.owner
  return (
    <div className="flex min-h-full flex-col px-16">
      <Loaded of={kinds[type].list(roomId)} loading={<Outlines />} empty={<VomoNothingWidget />}>
        {(users) => (
          <ul>
            {users.map((user, i) => (
              <LazyRow key={user.userBase.uid} index={i} className="h-72">
                <Row
                  user={user}
                  by={kinds[type].by}
                  onRemove={type !== 'admin' || isOwner ? () => remove(roomId, type, user) : undefined}
                />
              </LazyRow>
            ))}
          </ul>
        )}
      </Loaded>
    </div>
  )
}

function remove(roomId: string, type: VomoRoomAdminListType, { userBase: { uid, nick } }: RoomUserInfo) {
  const take = async () => {
    const isDone = await act(`remove_${type} ${uid}`, [roomId, uid], kinds[type].remove)
    if (isDone) kinds[type].list(roomId).patch((users) => users.filter(({ userBase }) => userBase.uid !== uid))
    return isDone
  }
  if (type !== 'admin') return void take()
  VomoGeneralDialog.show({
    headline: tr('Are you sure you want to remove admin ?', nick),
    onConfirm: async (close) => (await take()) && close(),
  })
}

interface RowProps {
  user: RoomUserInfo
  by: Text | undefined
  onRemove: (() => void) | undefined
}

const badges = {
  [UserRoomIdentity.owner]: 'assets/images/room_identification_owner.webp',
  [UserRoomIdentity.manager]: 'assets/images/room_identification_admin.webp',
  [UserRoomIdentity.audience]: undefined,
} as const

function Row({ user: { userBase, operateUserBase, operateRoomIdentity }, by, onRemove }: RowProps) {
  const badge = operateRoomIdentity && badges[operateRoomIdentity]
  return (
    <div className="flex h-full items-center gap-12">
      <VomoAvatarWidget
        avatar={userBase.avatar}
        gender={userBase.gender}
        size={48}
        alt={userBase.nick}
        onTap={() => void router.push(MeHomePageRoute({ userUid: userBase.uid, isPopChat: false }))}
      />
      <div className="flex min-w-0 grow flex-col gap-6">
        <p dir="auto" className="truncate font-medium sp-14">
          {userBase.nick}
        </p>
        {by && (
          <p className="flex items-center gap-4 text-white/60 sp-12">
            <span className="truncate">{tr(by, operateUserBase?.nick ?? '')}</span>
            {badge && <AssetGenImage src={badge} className="size-12 shrink-0" />}
          </p>
        )}
      </div>
      {onRemove && (
        <button className="reach h-32 shrink-0 rounded-full bg-white/10 px-16 sp-12" onClick={onRemove}>
          {tr('Remove')}
        </button>
      )}
    </div>
  )
}
