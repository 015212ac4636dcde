import { envProvider } from '#/config/env'
import type { AssetImage } from '#/gen/assets'
import { ImCustomMessageModel, ImCustomMessageType } from '#/model/common/im_custom_message'
import { router } from '#/router/app_router'
import { TransferPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import {
  userIsAgentCoinTransferProvider,
  userIsAnchorDiamondTransferProvider,
} from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showAssetPicker, showCameraPicker } from '#/widgets/pictures/picture_picker'
import { mayWriteTo } from './do_not_disturb'
import { p2PChatNewMsgListProvider } from './p2p_chat_new_msg_list'

const MOST_PICTURES = 9

interface Props {
  targetUID: string
  close: () => void
}

/** Panel to send a room or pictures. Users with certain roles can also transfer money to the other user. */
export function P2PChatBottomSheetMoreFunctionPanel({ targetUID, close }: Props) {
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const isAuditing = useWatch(deviceDataProvider())?.isVersionAuditing
  const isAgent = useWatch(userIsAgentCoinTransferProvider(me?.roleType ?? 0)).value
  const isAnchor = useWatch(userIsAnchorDiamondTransferProvider(me?.roleType ?? 0)).value

  /** Returns the tap handler of a tile that sends something. The panel stays open if the user may not write. */
  const sendAndClose = (send: () => Promise<void>) => async () => {
    if (!(await mayWriteTo(Number(targetUID)))) return
    await send()
    close()
  }
  const sendPictures = async (pictures: readonly (File | undefined)[]) => {
    for (const picture of pictures)
      if (picture && !(await p2PChatNewMsgListProvider(targetUID).sendImageMessage(picture))) break
  }
  const closeAndOpen = (open: () => unknown) => () => {
    close()
    void open()
  }
  const wallet = (address: string, parameters = {}) =>
    closeAndOpen(() => LinkHandle.openOwnPage(address, { targetUID, ...parameters }))
  const { walletAgentUrl, walletUrl } = envProvider().state

  return (
    <div className="flex h-257 flex-wrap content-start gap-18 overflow-y-auto p-16">
      <Tile
        title={tr('Share Room')}
        icon="assets/images/ic_outline_share.webp"
        onClick={sendAndClose(() => shareRoom(targetUID, me?.roomId))}
      />
      <Tile
        title={tr('Album')}
        icon="assets/images/ic_chat_album.webp"
        onClick={sendAndClose(async () => sendPictures(await showAssetPicker(MOST_PICTURES)))}
      />
      <Tile
        title={tr('Camera')}
        icon="assets/images/ic_chat_take_photo.webp"
        onClick={sendAndClose(async () => sendPictures([await showCameraPicker()]))}
      />
      {!isAuditing && (
        <>
          {me?.isCoinDealer && (
            <Tile
              title={tr('Transfer')}
              icon="assets/images/ic_outline_transfer.webp"
              onClick={closeAndOpen(() => router.push(TransferPageRoute({ targetUID })))}
            />
          )}
          {(isAgent || me?.isCoiner) && (
            <Tile
              title={tr('Transfer')}
              icon="assets/images/icOutlineTransferCoin.webp"
              onClick={wallet(walletAgentUrl)}
            />
          )}
          {isAnchor && (
            <Tile
              title={tr('Transfer')}
              icon="assets/images/icOutlineTransferDiamond.webp"
              onClick={wallet(walletUrl, { tab: '1' })}
            />
          )}
        </>
      )}
    </div>
  )
}

/** Sends a card with the user's own room, without its password. */
async function shareRoom(targetUID: string, roomId: string | null | undefined): Promise<void> {
  const room = roomId ? await ask(RoomApi.getRoomInfo(roomId)) : null
  if (!room) return
  const message = ImCustomMessageModel.of(ImCustomMessageType.shareRoom, room.detailInfo.copyWith({ roomPasswd: '' }))
  await p2PChatNewMsgListProvider(targetUID).sendCustomMessage(message, tr('Share Room'))
}

interface TileProps {
  title: string
  icon: AssetImage
  onClick: () => void
}

const Tile = ({ title, icon, onClick }: TileProps) => (
  <button className="flex h-88 w-72 flex-col items-center justify-between text-white" onClick={onClick}>
    <span className="flex size-64 items-center justify-center rounded-w-16 bg-white/10">
      <AssetGenImage src={icon} className="size-32" isTinted />
    </span>
    {/* Wider than the tile, so that a long title can use the gaps. */}
    <span className="w-88 truncate text-center sp-12">{title}</span>
  </button>
)
