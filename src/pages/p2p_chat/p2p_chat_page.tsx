import { type ReactNode, useEffect, useState } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { vipSetProvider } from '#/pages/main/sub_pages/me/vip_set'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { P2PChatSettingPageRoute } from '#/router/routes'
import { conversationListProvider } from '#/services/im/conversation_list'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { keyboardVisibleStateProvider } from '#/services/state_manager/phone/keyboard_visible_state'
import { useListen, useReload, useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoSlidingUpWidget } from '#/widgets/dialogs/vomo_sliding_up_widget'
import { tap } from '#/widgets/tap'
import { VomoMarqueeTagWidget } from '#/widgets/user/vomo_marquee_tag_widget'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { P2PChatBodyWidget } from './p2p_chat_body_widget'
import { P2PChatBottomSheet } from './p2p_chat_bottom_sheet'

/** A private chat on a page of its own. */
export function P2PChatPage({ targetUID }: { targetUID: string }) {
  const page = usePage()
  const close = () => page.close()
  if (/^\d+$/.test(targetUID)) return <Chat targetUID={targetUID} isOnRoom={false} close={close} />
  return (
    <div className={`size-full ${look}`}>
      <TitleBar close={close} />
      <p className="m-auto sp-14">{tr('Load failed')}</p>
    </div>
  )
}

/** Shows a private chat in a sheet over a room. */
P2PChatPage.show = (targetUID: string): OpenDialog<void> =>
  overlay.show((close) => <Chat targetUID={targetUID} isOnRoom close={close} />, {
    tag: 'p2p_chat_page',
    alignment: 'bottom',
    maskColor: 'transparent',
  })

interface Props {
  targetUID: string
  isOnRoom: boolean
  close: () => void
}

function Chat({ targetUID, isOnRoom, close }: Props) {
  const [isPanelOpen, setPanelOpen] = useState(false)
  useBackGuard(isPanelOpen && (() => setPanelOpen(false)))
  const isKeyboardVisible = useWatch(keyboardVisibleStateProvider())
  // The panel closes only once the keyboard is open, so that the input field stays in its place.
  useListen(keyboardVisibleStateProvider(), (isVisible) => isVisible && setPanelOpen(false))
  const uid = Number(targetUID)
  // The short profile is often cached, so that the name is shown before the homepage's data is loaded.
  const { value: known } = useWatch(userInfoProvider(uid))
  const user = useWatch(pageHomeViewModelProvider(uid)).value?.userBaseInfo ?? known?.userBaseInfo
  // Preloads the settings that `mayWriteTo` needs before the first message.
  useEffect(() => vipSetProvider(uid).listen(), [uid])
  useReload(userInfoProvider(uid)) // updates the profile in other lists, too

  const openSettings = () => {
    const conversation = conversationListProvider().value?.find(({ userID }) => userID === targetUID)
    void router.push(P2PChatSettingPageRoute({ targetId: uid, isPinned: conversation?.isPinned }))
  }
  /** Closes the phone's keyboard, then opens or closes the panel. Both are never open together. */
  const leaveField = (isPanelOpen: boolean) => {
    if (document.activeElement instanceof HTMLTextAreaElement) document.activeElement.blur()
    setPanelOpen(isPanelOpen)
  }
  const content = (
    <>
      <TitleBar isOnRoom={isOnRoom} close={close} onMore={openSettings}>
        {user && (
          <VomoMarqueeTagWidget tags={user.tagPicInfos}>
            <VomoNikeTextWidget colors={user.userLevel?.vipColor}>{user.nick}</VomoNikeTextWidget>
          </VomoMarqueeTagWidget>
        )}
      </TitleBar>
      <div {...tap(() => leaveField(false))} role="presentation" tabIndex={-1} className="min-h-0 grow">
        <P2PChatBodyWidget targetUID={targetUID} user={user} isOnRoom={isOnRoom} />
      </div>
      <P2PChatBottomSheet targetUID={targetUID} isPanelOpen={isPanelOpen} setPanelOpen={leaveField} />
    </>
  )
  if (!isOnRoom) return <div className={`size-full ${look}`}>{content}</div>
  return (
    <VomoSlidingUpWidget
      className={`isolate rounded-t-w-24 ${look} ${isKeyboardVisible || isPanelOpen ? tall : 'h-[60cqh]'}`}
      onPanelClosed={close}
    >
      <VomoDialogIcon className="my-6 w-32 bg-white/10" />
      {content}
    </VomoSlidingUpWidget>
  )
}

const look = 'flex flex-col bg-[#1c120c] text-white'
const tall = 'h-[calc(100%-22*var(--w)-env(safe-area-inset-top))]'

interface TitleBarProps {
  isOnRoom?: boolean
  close: () => void
  onMore?: () => void
  children?: ReactNode
}

function TitleBar({ isOnRoom = false, close, onMore, children }: TitleBarProps) {
  return (
    <header className={`relative shrink-0 ${isOnRoom ? '' : 'pt-safe'}`}>
      <AssetGenImage
        src="assets/images/appbar_bg.webp"
        className={`absolute inset-x-0 bottom-0 w-full object-cover ${isOnRoom ? '-z-1 h-72 rounded-t-w-24' : 'h-full'}`}
      />
      <div className="relative flex h-56 items-center justify-between gap-8 px-16">
        <VomoIconButton
          icon="assets/images/app_back_white.webp"
          label={tr('Back')}
          className="size-24"
          matchTextDirection
          onClick={close}
        />
        <h1 className="min-w-0 font-semibold sp-16">{children}</h1>
        {onMore ? (
          <VomoIconButton
            icon={isOnRoom ? 'assets/images/ic_more_dot_white.webp' : 'assets/images/ic_more_dot.webp'}
            label={tr('More')}
            className="size-24"
            isTinted
            onClick={onMore}
          />
        ) : (
          <i className="w-24" />
        )}
      </div>
    </header>
  )
}
