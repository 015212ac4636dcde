import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { coupleRelationProvider } from '#/services/state_manager/people/sweet_home'
import { useWatch } from '#/state/use_state_object'
import { CommonUtils } from '#/utils/links/common_utils'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoImConnectWidget } from '#/widgets/chat/vomo_im_connect_widget'
import { ReversedItems } from '#/widgets/list_view/reversed_items'
import { VomoNetworkImage } from '#/widgets/network_image'
import { P2PChatElement } from './p2p_chat_element'
import { p2PChatNewMsgListProvider } from './p2p_chat_new_msg_list'

interface Props {
  targetUID: string
  /** The other user of the chat. Undefined until their data is loaded. */
  user: BaseUserInfo | undefined
  isOnRoom: boolean
}

/** The messages of a private chat, and the buttons that float over them. */
export const P2PChatBodyWidget = ({ targetUID, user, isOnRoom }: Props) => (
  <div className="relative flex size-full flex-col">
    <VomoImConnectWidget />
    <Messages targetUID={targetUID} user={user} hasPill={!isOnRoom && !!user?.friendInMic} />
    {Number(targetUID) > 0 && <RelationEntrance uid={Number(targetUID)} />}
    {!isOnRoom && user?.friendInMic && <PartyPill roomId={user.friendInMic} uid={user.uid} />}
  </div>
)

/** The list of messages. With `hasPill`, it has space at the top, so that the party button doesn't cover a message. */
function Messages({ targetUID, user, hasPill }: Omit<Props, 'isOnRoom'> & { hasPill: boolean }) {
  const list = p2PChatNewMsgListProvider(targetUID)
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const hasReadMark = (me?.userLevel?.vipLevel ?? 0) > 1
  const scroller = useRef<HTMLDivElement>(null)
  const written = useWatch(list, ({ value }) => value?.items[0]?.status === 'sending' && value.items[0].msgID)
  useLayoutEffect(() => {
    if (written) scroller.current!.scrollTo(0, 0)
  }, [written])
  useEffect(() => {
    const { current } = scroller
    const arrive = () => current!.scrollTop === 0 && list.forgetOlder()
    current!.addEventListener('scrollend', arrive)
    return () => current!.removeEventListener('scrollend', arrive)
  }, [list])
  return (
    <ReversedItems ref={scroller} list={list} className={`px-16 pb-68 ${hasPill ? 'pt-52' : 'pt-8'}`}>
      {(message) => <P2PChatElement message={message} user={message.isSelf ? me : user} hasReadMark={hasReadMark} />}
    </ReversedItems>
  )
}

/** Button that opens the web page about a couple. Shown only if the signed-in user and the other user are a couple. */
function RelationEntrance({ uid }: { uid: number }) {
  const { levelImageUrl, levelName, entranceUrl } = useWatch(coupleRelationProvider(uid)).value ?? {}
  if (!levelImageUrl) return null
  const open = () => {
    if (entranceUrl) LinkHandle.openUrl(CommonUtils.changeToURL(entranceUrl, { language: translation.state.language }))
  }
  return (
    <button className="absolute end-16 bottom-32 size-56" aria-label={levelName ?? tr('Relationship')} onClick={open}>
      <VomoNetworkImage src={levelImageUrl} size={56} fit="contain" error={null} />
    </button>
  )
}

/** Button that enters the room in which the other user sits on a seat. After 3 seconds, it shrinks. */
function PartyPill({ roomId, uid }: { roomId: string; uid: number }) {
  const [isWide, setIsWide] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setIsWide(false), 3000)
    return () => clearTimeout(timer)
  }, [])
  return (
    <button
      className={`absolute end-0 top-8 flex h-32 items-center gap-5 overflow-clip rounded-s-full bg-linear-to-r from-[#8321bd] to-[#c028cc] px-8 whitespace-nowrap transition-[width] duration-500 ease-in-out sp-11 ${isWide ? 'w-245' : 'w-92'}`}
      onClick={() => roomManagerProvider().tryEnterRoom(roomId, { fromUid: uid })}
    >
      <AssetGenImage src="assets/images/partying.webp" className="size-22" />
      {isWide ? (
        <>
          <span className="truncate">{tr('hey, wanna party with me?')}</span>
          <span className="flex items-center rounded-w-15 bg-[#ff8a00] px-8 py-2 font-semibold">
            {tr('GO')}
            <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-12" matchTextDirection isTinted />
          </span>
        </>
      ) : (
        <span className="truncate">{tr('partying')}</span>
      )}
    </button>
  )
}
