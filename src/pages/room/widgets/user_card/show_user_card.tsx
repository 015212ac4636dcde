import type { BaseUserInfo } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { VomoChatDialog } from '#/pages/room/voice_room/widgets/chat_area/vomo_chat_dialog'
import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { VomoFailedLine } from '#/widgets/list_view/vomo_failed_widget'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCertificatesWidget } from '#/widgets/user/vomo_certificates_widget'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { VomoUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { Partner } from './partner'
import { SocialButtons } from './social_buttons'
import { voiceRoomUserInfoDialogVMProvider } from './voice_room_user_info_dialog_vm'
import { VomoVoiceRoomUserInfoBottomWidget } from './vomo_voice_room_user_info_bottom_widget'

/** Shows the profile card of a user over the room. */
export function showUserCard(roomId: string, uid: number): void {
  if (!roomId || uid <= 0) return
  overlay.dismiss('ChatDialog') // the card has a button that opens the chat sheet again
  void overlay.show((close) => <VomoVoiceRoomUserInfoDialog roomId={roomId} uid={uid} close={close} />, {
    tag: 'UserCard',
    keepSingle: true,
    alignment: 'bottom',
    maskColor: 'transparent',
  })
}

interface Props {
  roomId: string
  uid: number
  close: () => void
}

function VomoVoiceRoomUserInfoDialog({ roomId, uid, close }: Props) {
  const userInfo = voiceRoomUserInfoDialogVMProvider(roomId, uid)
  const { value: info, isLoading = false, error } = useWatch(userInfo)
  const isOwn = isMe(uid)
  const user = info?.userBase
  const openHomepage = (userUid: number | null | undefined) => {
    if (!userUid) return
    void router.push(MeHomePageRoute({ userUid, isPopChat: false }))
    close()
  }
  // Hidden while the chat sheet is open, since the card would be visible through it.
  const isWriting = useWatch(overlay, ({ dialogs }) => dialogs.some(({ tag }) => tag === 'ChatDialog'))
  const effect = user?.card?.animationUrl || user?.card?.icon
  return (
    <div className={`relative flex min-h-234 w-full flex-col pt-44 text-black/90 ${isWriting ? 'invisible' : ''}`}>
      <div className="relative flex grow flex-col items-center rounded-t-w-24 bg-[linear-gradient(#e2f6ea,white_calc(180*var(--w)))] pt-64 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
        {effect && (
          <button
            aria-label={user.nick}
            className="absolute inset-x-0 -top-66 h-140"
            onClick={() => openHomepage(user.uid)}
          >
            <VomoEffectPlayer src={effect} loop />
          </button>
        )}
        <div className="absolute -top-44">
          <VomoAvatarWidget
            avatar={user?.avatar}
            gender={user?.gender}
            frame={user?.avatarWidget}
            size={88}
            alt={user?.nick ?? ''}
            onTap={() => openHomepage(user?.uid)}
          />
        </div>
        <Partner uid={uid} openHomepage={openHomepage} />
        {!user && error === undefined && <Outline />}
        {user && (
          <>
            {!isOwn && (
              <button
                aria-label={`@${user.nick}`}
                className="reach absolute start-16 top-0 mt-10 flex size-28 items-center justify-center rounded-full bg-[#e6ebe8] font-medium text-black/60 sp-16"
                onClick={() => VomoChatDialog.show(roomId, { targetUserInfo: user })}
              >
                @
              </button>
            )}
            <Identity user={user} />
          </>
        )}
        {error !== undefined && (
          // Without buttons, since it is unknown whether the user is followed or silenced.
          <div className="mt-16 text-black/60">
            <VomoFailedLine onRetry={() => userInfo.invalidate()} />
          </div>
        )}
        {info && !isOwn && error === undefined && (
          <>
            <SocialButtons roomId={roomId} user={info.userBase} isLoading={isLoading} close={close} />
            <div className="mt-16 w-full">
              <VomoVoiceRoomUserInfoBottomWidget roomId={roomId} user={info} isLoading={isLoading} close={close} />
            </div>
          </>
        )}
      </div>
    </div>
  )
}

/** Placeholders for the name and the ID while they load. */
const Outline = () => (
  <div className="flex flex-col items-center gap-12 transition-opacity delay-400 *:h-16 *:rounded-full *:bg-black/5 starting:opacity-0">
    <span className="w-140" />
    <span className="w-88" />
  </div>
)

const Identity = ({ user }: { user: BaseUserInfo }) => (
  <div className="relative flex max-w-full flex-col items-center gap-8 px-16">
    <h2 className="flex max-w-full items-center gap-6 font-semibold sp-20">
      <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-300 truncate brightness-70 saturate-150">
        {user.nick}
      </VomoNikeTextWidget>
      <VomoGenderIcon gender={user.gender} size={18} />
      <VomoCountryWidget countryCode={user.countryCode} />
    </h2>
    <VomoUserTagsWidget user={user} />
    <VomoCertificatesWidget user={user} className="justify-center sp-10" />
    <VomoUserIdWidget id={user.userNo} hasPrettyNo={user.hasPrettyNo} showCopy className="text-black/60 sp-12" />
    {user.userDesc && (
      <p dir="auto" className="line-clamp-2 text-center text-black/60 sp-13">
        {user.userDesc}
      </p>
    )}
  </div>
)
