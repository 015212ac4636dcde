import { UsePropRequest, type UserPropInfoDto, type UserVipPropInfoDto } from '#/model/me/prop'
import { UserApi } from '#/services/api/user_api'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { AsyncRoomState, RoomState } from '#/services/room_manager/room_state'

const ROOM_BACKGROUND = 6

/** The backgrounds that the room's owner has. */
export class VoiceRoomBackgroundList extends AsyncRoomState<readonly UserPropInfoDto[]> {
  async build(): Promise<readonly UserPropInfoDto[]> {
    const owner = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.roomUid
    return (owner && (await UserApi.getUserPropList(ROOM_BACKGROUND, owner))) || []
  }
}
export const voiceRoomBackgroundListProvider = VoiceRoomBackgroundList.provider('voiceRoomBackgroundListProvider')

/** The one of them that the room shows. */
export class VoiceRoomBackgroundSelector extends RoomState<UserPropInfoDto | null> {
  build(): UserPropInfoDto | null {
    const { value: props = [] } = this.watch(voiceRoomBackgroundListProvider(this.roomId))
    const shown = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.backgroundUrl
    return (shown && props.find(({ animationUrl, icon }) => animationUrl === shown || icon === shown)) || null
  }
}
export const voiceRoomBackgroundSelectorProvider = VoiceRoomBackgroundSelector.provider(
  'voiceRoomBackgroundSelectorProvider',
)

/** The picture that the owner, a VIP, has uploaded for the room. */
export class VoiceRoomVipBackground extends AsyncRoomState<UserVipPropInfoDto | null> {
  async build(): Promise<UserVipPropInfoDto | null> {
    const owner = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.roomUid
    return owner ? UserApi.getVipBackground(owner) : null
  }
}
export const voiceRoomVipBackgroundProvider = VoiceRoomVipBackground.provider('voiceRoomVipBackgroundProvider')

/** Has the room show one of the owner's backgrounds, or no longer. Whether the server has done it. */
export function wearBackground(roomId: string, prop: UserPropInfoDto, isWorn: boolean): Promise<boolean> {
  const owner = ownerOf(roomId)
  const hadOwn = voiceRoomVipBackgroundProvider(roomId).value?.status === true
  const showOwn = (isOn: boolean) => UserApi.editVipBackground(owner, isOn)
  return change(roomId, showOwn, hadOwn, () => use(owner, prop, isWorn))
}

/** The same for the picture that he has uploaded. */
export function wearVipBackground(roomId: string, isWorn: boolean): Promise<boolean> {
  const owner = ownerOf(roomId)
  const other = voiceRoomBackgroundSelectorProvider(roomId).state
  const showOther = async (isOn: boolean) => other && use(owner, other, isOn)
  return change(roomId, showOther, true, () => UserApi.editVipBackground(owner, isWorn))
}

/** Shows something in place of the other background. Where that was there, it comes back after a refusal. */
async function change(
  roomId: string,
  showOther: (isOn: boolean) => Promise<unknown>,
  hadOther: boolean,
  show: () => Promise<boolean>,
): Promise<boolean> {
  await showOther(false)
  let isDone = false
  try {
    isDone = await show()
  } finally {
    if (!isDone && hadOther) await showOther(true)
    roomInfoDataProvider(roomId).refresh() // tells what it shows now; all the others follow
  }
  return isDone
}

/** Takes a picture in the storage as the owner's own one. */
export async function addVipBackground(roomId: string, path: string): Promise<boolean> {
  const isDone = await UserApi.addVipBackground(ownerOf(roomId), path)
  roomInfoDataProvider(roomId).refresh()
  return isDone
}

const ownerOf = (roomId: string) => roomInfoDataProvider(roomId).value?.detailInfo.roomUid ?? 0

const use = (targetUid: number, { goodsId }: UserPropInfoDto, isWorn: boolean) =>
  UserApi.useProp(new UsePropRequest({ goodsType: ROOM_BACKGROUND, goodsId, useState: isWorn ? 1 : 0, targetUid }))
