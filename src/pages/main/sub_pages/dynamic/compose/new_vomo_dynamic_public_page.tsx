import type { AssetImage } from '#/gen/assets'
import { MomentMedia } from '#/pages/main/sub_pages/dynamic/moment_media'
import { VomoDynamicShareInvitationWidget } from '#/pages/room/voice_room/widgets/share/vomo_share_invitation'
import { usePage } from '#/router/page_stack'
import { act } from '#/services/actions'
import { useWatch } from '#/state/use_state_object'
import { showFailure } from '#/utils/report_failure'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { dynamicPublicControllerProvider } from './dynamic_public_controller'
import { PlaceRow } from './place_row'
import { postPlaceProvider } from './post_place'

interface Props {
  /** Address of the uploaded picture or video. For a pair of pictures both addresses, separated by a comma. */
  fileUrl?: string
  type: number
  /** Id of the existing post to which the new one is a reply, or 0 if it isn't a reply. */
  invitationId: number
}

/**
 * Form for a new post, after its picture or video was uploaded. Here the user sets the place, the visibility, and the
 * users whom the post mentions.
 */
export function NewVomoDynamicPublicPage({ fileUrl = '', type, invitationId }: Props) {
  const page = usePage()
  const { status, friends } = useWatch(dynamicPublicControllerProvider())
  const { place, address } = useWatch(postPlaceProvider())
  const release = async () => {
    const { longitude, latitude } = place ?? { longitude: 0, latitude: 0 }
    const targets = friends.map(({ uid }) => uid)
    const post = { material: fileUrl, longitude, latitude, address, targets, status, type }
    const publish = (...moment: [typeof post, number]) => dynamicPublicControllerProvider().dynamicPublic(...moment)
    const done = tr('The platform will review and approve it as soon as possible, please wait')
    if (await act(`post ${fileUrl}`, [post, invitationId], publish, { done })) page.close()
  }
  return (
    <div className="flex size-full flex-col bg-[#1c120c] text-white">
      <VomoSimpleAppBar titleStr={tr('Post')} />
      <div className="flex min-h-0 flex-col gap-12 overflow-y-auto p-16 pb-12">
        <MomentMedia type={type} material={fileUrl} />
        <PlaceRow />
        <button
          role="switch"
          aria-checked={status !== 0}
          className="flex w-full shrink-0 items-center justify-between gap-12 text-start"
          onClick={() => dynamicPublicControllerProvider().switchStatus()}
        >
          <Line icon="assets/images/dynamic_eye.webp" title="public" hint="Visible to everyone" />
          <AssetGenImage
            src={status ? 'assets/images/icon_selected.webp' : 'assets/images/icon_unselected.webp'}
            className="size-22 shrink-0"
          />
        </button>
        <Line
          icon="assets/images/dynamic_what_up.webp"
          title="What's up"
          hint="Friends can only view their status after replying to"
        />
        <div className="flex shrink-0 items-center gap-10 overflow-x-auto">
          {friends.map(({ uid, avatar, gender, nick }) => (
            <VomoAvatarWidget key={uid} avatar={avatar} gender={gender} size={FACE} alt={nick} />
          ))}
          <VomoIconButton
            icon="assets/images/photo_add.webp"
            label={tr('Invitation')}
            className="w-49"
            onClick={chooseFriend}
          />
        </div>
      </div>
      <VomoGoldButton
        className="mt-12 mb-[calc(24*var(--w)+env(safe-area-inset-bottom))] shrink-0 self-center"
        onClick={release}
      >
        {tr('Release')}
      </VomoGoldButton>
    </div>
  )
}
const FACE = 49

async function chooseFriend() {
  const uid = await VomoDynamicShareInvitationWidget.show()
  if (uid) await dynamicPublicControllerProvider().addFriend(uid).catch(showFailure)
}

const Line = ({ icon, title, hint }: { icon: AssetImage; title: Text; hint: Text }) => (
  <span className="flex min-h-44 shrink-0 items-center gap-8">
    <AssetGenImage src={icon} className="w-20 shrink-0" />
    <span>
      <span className="block sp-15">{tr(title)}</span>
      <span className="block text-white/60 sp-12">{tr(hint)}</span>
    </span>
  </span>
)
