import { useState } from 'react'
import { SettingSwitch } from '#/pages/settings/setting_element'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { MeHomePageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { im } from '#/services/im/im'
import { imNotificationMuteStateProvider } from '#/services/im/im_notification_mute_state'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

interface Props {
  targetId: number
  isPinned: boolean
}

/** Settings of a private chat: pin it to the top of the chat list, or mute its notifications. */
export function P2PChatSettingPage({ targetId, isPinned: wasPinned }: Props) {
  const page = usePage()
  const user = useWatch(userInfoProvider(targetId)).value?.userBaseInfo
  const [isPinned, setIsPinned] = useState(wasPinned)
  const { value: isMuted = false } = useWatch(imNotificationMuteStateProvider(targetId))

  /** Opens the other user's homepage. If the user taps "Chat" there, this page closes, too, and the chat appears. */
  const openHomepage = async () => {
    if (await router.push<boolean>(MeHomePageRoute({ userUid: targetId, isPopChat: true }))) page.close()
  }
  const pin = (isPinned: boolean) =>
    act(`pin ${targetId}`, [isPinned], (isPinned) =>
      im.setPinned(`${targetId}`, isPinned).then(() => setIsPinned(isPinned)),
    )
  const mute = (isMuted: boolean) =>
    act(`mute_chat ${targetId}`, [isMuted], (isMuted) => imNotificationMuteStateProvider(targetId).setMute(isMuted))

  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Chat Setting')} />
      <button className="flex h-80 shrink-0 items-center gap-16 px-16 text-start" onClick={openHomepage}>
        <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} size={56} />
        <span dir="auto" className="min-w-0 grow truncate font-semibold text-white/90 sp-16">
          {user?.nick}
        </span>
        <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16" matchTextDirection />
      </button>
      <hr className="h-8 shrink-0 border-0 bg-black/20" />
      <SettingSwitch label={tr('Pin the Chat')} value={isPinned} onChanged={pin} />
      <SettingSwitch label={tr('Mute Notifications')} value={isMuted} onChanged={mute} />
    </VomoCommonBGView>
  )
}
