import { UserRelationStatusEnum } from '../../../../model/me/base_user_info'
import { overlay } from '../../../../overlay/overlay'
import { router } from '../../../../router/app_router'
import { MeHomePageRoute } from '../../../../router/routes'
import { authenticationUIDProvider } from '../../../../services/state_manager/authentication_state'
import { follow } from '../../../../services/state_manager/follow'
import { sweetHomeProvider } from '../../../../services/state_manager/sweet_home'
import { useWatch } from '../../../../state/use_state_object'
import { opening } from '../../../../utils/link_handle'
import { tr } from '../../../../utils/translate'
import { AssetGenImage } from '../../../../widgets/asset_gen_image'
import { showGiftPanel } from '../../../../widgets/gift_panel/show_gift_panel'
import { VomoNetworkImage } from '../../../../widgets/network_image'
import { VomoEffectPlayer } from '../../../../widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '../../../../widgets/vomo_avatar'
import { VomoCertificatesWidget } from '../../../../widgets/vomo_certificates_widget'
import { VomoCountryWidget } from '../../../../widgets/vomo_country_widget'
import { VomoGenderIcon } from '../../../../widgets/vomo_gender_icon'
import { VomoMessagePopUp } from '../../../../widgets/vomo_message_popup'
import { VomoNikeTextWidget } from '../../../../widgets/vomo_nike_text_widget'
import { showToast } from '../../../../widgets/vomo_toast'
import { VomoUserIdWidget } from '../../../../widgets/vomo_user_id_widget'
import { VomoUserTagsWidget } from '../../../../widgets/vomo_user_tags_widget'
import { P2PChatPage } from '../../../p2p_chat/p2p_chat_page'
import { VomoChatDialog } from '../../voice_room/widgets/chat_area/vomo_chat_dialog'
import { voiceRoomUserInfoDialogVMProvider } from './voice_room_user_info_dialog_vm'
import { VomoVoiceRoomUserInfoBottomWidget } from './vomo_voice_room_user_info_bottom_widget'

/** Shows somebody on a card over the room. */
export function showUserCard(roomId: string, uid: number): void {
  if (!roomId || uid <= 0) return
  overlay.dismiss('ChatDialog') // the card leads to another one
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
  const { value: info, isLoading = false } = useWatch(voiceRoomUserInfoDialogVMProvider(roomId, uid))
  const isMe = authenticationUIDProvider().value === uid
  const user = info?.userBase
  const openHomepage = (userUid: number | null | undefined) => {
    if (!userUid) return
    void router.push(MeHomePageRoute({ userUid, isPopChat: false }))
    close()
  }
  const effect = user?.card?.animationUrl || user?.card?.icon
  return (
    <div className="relative min-h-234 w-full pt-44 text-black/90">
      <div className="relative flex flex-col items-center rounded-t-w-24 bg-[linear-gradient(#e2f6ea,white_calc(180*var(--w)))] pt-52 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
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
        {user && (
          <>
            {!isMe && (
              <button
                aria-label={`@${user.nick}`}
                className="reach absolute start-16 top-0 mt-10 flex size-28 items-center justify-center rounded-full bg-[#e6ebe8] font-medium text-black/60 sp-16"
                onClick={() => VomoChatDialog.show(roomId, { targetUserInfo: user })}
              >
                @
              </button>
            )}
            <div className="relative flex max-w-full flex-col items-center gap-8 px-16">
              <h2 className="flex max-w-full items-center gap-6 font-semibold sp-20">
                <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-300 truncate">
                  {user.nick}
                </VomoNikeTextWidget>
                <VomoGenderIcon gender={user.gender} size={18} />
                <VomoCountryWidget countryCode={user.countryCode} />
              </h2>
              <VomoUserTagsWidget user={user} />
              <VomoCertificatesWidget user={user} className="justify-center sp-10" />
              <VomoUserIdWidget
                id={user.userNo}
                hasPrettyNo={user.hasPrettyNo}
                showCopy
                className="text-black/60 sp-12"
              />
              {user.userDesc && (
                <p dir="auto" className="line-clamp-2 text-center text-black/60 sp-13">
                  {user.userDesc}
                </p>
              )}
            </div>
          </>
        )}
        {info && !isMe && (
          <>
            <div className="relative mt-16 flex gap-10 font-medium sp-13">
              <button className={`${pill} bg-black/5`} onClick={() => void P2PChatPage.show(`${uid}`)}>
                <AssetGenImage src="assets/images/ic_outline_message.webp" isTinted className="size-20" />
                {tr('Message')}
              </button>
              <FollowButton uid={uid} relation={info.userBase.followRelation} disabled={isLoading} />
              <button
                className={`${pill} bg-linear-to-r from-[#a45cff] to-[#7a3df0] text-white`}
                onClick={() => {
                  close()
                  showGiftPanel({ roomId, uid })
                }}
              >
                <AssetGenImage src="assets/images/ic_user_info_send_gift.webp" className="size-20" />
                {tr('Send Gifts')}
              </button>
            </div>
            <div className="mt-16 w-full">
              <VomoVoiceRoomUserInfoBottomWidget roomId={roomId} user={info} isLoading={isLoading} close={close} />
            </div>
          </>
        )}
      </div>
    </div>
  )
}

const pill = 'flex h-44 w-106 items-center justify-center gap-4 rounded-full px-5 leading-tight'

interface FollowProps {
  uid: number
  relation: UserRelationStatusEnum | null
  disabled: boolean
}

function FollowButton({ uid, relation, disabled }: FollowProps) {
  const { FOLLOW_FOLLOWING, FOLLOW_MUTUAL } = UserRelationStatusEnum
  const isFollowing = relation === FOLLOW_FOLLOWING || relation === FOLLOW_MUTUAL
  const change = async () => {
    const message = tr('Are you sure you want to Unfollow?')
    if (isFollowing && !(await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Unfollow') }))) return
    if (await overlay.loadingWhile(follow(uid, !isFollowing))) showToast(tr('Success'))
  }
  return (
    <button className={`${pill} bg-black/5`} disabled={disabled} onClick={change}>
      <span aria-hidden className="sp-16">
        {isFollowing ? '✓' : '+'}
      </span>
      {isFollowing ? tr('Unfollow') : tr('Follow')}
    </button>
  )
}

interface PartnerProps {
  uid: number
  openHomepage: (uid: number | null | undefined) => void
}

/** How close the user is to whom. */
function Partner({ uid, openHomepage }: PartnerProps) {
  const home = useWatch(sweetHomeProvider(uid)).value
  if (!home?.levelStyleImage) return null
  const { levelStyleImage, levelName, entranceUrl, targetUserInfo: partner } = home
  return (
    <>
      <button
        aria-label={levelName ?? ''}
        className="absolute start-1/2 top-0 ms-20 h-61 w-70"
        onClick={opening(entranceUrl)}
      >
        <VomoNetworkImage src={levelStyleImage} width={70} height={61} fit="contain" error={null} />
      </button>
      {partner && (
        <div className="absolute start-1/2 top-14 ms-87">
          <VomoAvatarWidget
            avatar={partner.userAvatar}
            frame={partner.avatarWidget}
            size={32}
            alt={partner.userNickname ?? ''}
            onTap={() => openHomepage(partner.userId)}
          />
        </div>
      )}
    </>
  )
}
