import { UsePropRequest, type UserPropInfoDto, type UserVipPropInfoDto } from '#/model/me/prop'
import { UserApi } from '#/services/api/user_api'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { AsyncRoomState, RoomState } from '#/services/room_manager/room_state'

const ROOM_BACKGROUND = 6

/** The room backgrounds that the owner has as items. The picture that they have uploaded isn't one of them. */
export class VoiceRoomBackgroundList extends AsyncRoomState<readonly UserPropInfoDto[]> {
  async build(): Promise<readonly UserPropInfoDto[]> {
    const owner = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.roomUid
    return (owner && (await UserApi.getUserPropList(ROOM_BACKGROUND, owner))) || []
  }
}
export const voiceRoomBackgroundListProvider = VoiceRoomBackgroundList.provider('voiceRoomBackgroundListProvider')

/** The background of `VoiceRoomBackgroundList` that the room shows now. Null if it shows none of them. */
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

/** The background picture that the room's owner has uploaded. Null if there is none. Only VIPs can upload one. */
export class VoiceRoomVipBackground extends AsyncRoomState<UserVipPropInfoDto | null> {
  async build(): Promise<UserVipPropInfoDto | null> {
    const owner = this.watch(roomInfoDataProvider(this.roomId)).value?.detailInfo.roomUid
    return owner ? UserApi.getVipBackground(owner) : null
  }
}
export const voiceRoomVipBackgroundProvider = VoiceRoomVipBackground.provider('voiceRoomVipBackgroundProvider')

/**
 * Makes the room show one of the owner's backgrounds, or stop showing it. In both cases, the uploaded picture is
 * hidden. Resolves to whether the server has accepted that.
 */
export function wearBackground(roomId: string, prop: UserPropInfoDto, isWorn: boolean): Promise<boolean> {
  const owner = ownerOf(roomId)
  const hadOwn = voiceRoomVipBackgroundProvider(roomId).value?.status === true
  const showOwn = (isOn: boolean) => UserApi.editVipBackground(owner, isOn)
  return replaceBackground(roomId, showOwn, hadOwn, () => requestWear(owner, prop, isWorn))
}

/**
 * Makes the room show the picture that its owner has uploaded, or stop showing it. In both cases, the other background
 * is hidden. Resolves to whether the server has accepted that.
 */
export function wearVipBackground(roomId: string, isWorn: boolean): Promise<boolean> {
  const owner = ownerOf(roomId)
  const other = voiceRoomBackgroundSelectorProvider(roomId).state
  const showOther = async (isOn: boolean) => other && requestWear(owner, other, isOn)
  return replaceBackground(roomId, showOther, true, () => UserApi.editVipBackground(owner, isWorn))
}

/**
 * Changes the room's background with `show`. Before that, hides the other kind (an item or the uploaded picture), since
 * the room can show only one. If the change fails, the other one is restored.
 */
async function replaceBackground(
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
    roomInfoDataProvider(roomId).refresh() // loads the room's new background; the states in this file follow it
  }
  return isDone
}

/** Makes an uploaded picture the owner's own background. `path` is its path in the file storage. */
export async function addVipBackground(roomId: string, path: string): Promise<boolean> {
  const isDone = await UserApi.addVipBackground(ownerOf(roomId), path)
  roomInfoDataProvider(roomId).refresh()
  return isDone
}

const ownerOf = (roomId: string) => roomInfoDataProvider(roomId).value?.detailInfo.roomUid ?? 0

const requestWear = (targetUid: number, { goodsId }: UserPropInfoDto, isWorn: boolean) =>
  UserApi.useProp(new UsePropRequest({ goodsType: ROOM_BACKGROUND, goodsId, useState: isWorn ? 1 : 0, targetUid }))
