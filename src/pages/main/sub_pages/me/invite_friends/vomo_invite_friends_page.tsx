import type { ReactNode } from 'react'
import { formatString } from '#/extension/ex_date'
import { UNKNOWN } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import type { InviteModel, InviteUserModel } from '#/model/me/invite'
import { openOutside } from '#/pages/browser/app_links'
import { router } from '#/router/app_router'
import { InviteFriendsDetailsRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { useWatch } from '#/state/use_state_object'
import { serverNow } from '#/utils/server_clock'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { copyText } from '#/widgets/copy_text'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { CodeEntry } from './code_entry'
import { inviteFriendsDataProvider, inviteFriendsUserDataProvider } from './invite_friends_data'

const shareByWhatsApp = ({ linkUrl }: InviteModel) =>
  openOutside(`https://wa.me/?text=${encodeURIComponent(linkUrl)}`, 'Please install whatsapp')
/**
 * Returns a click handler that calls `use` with the user's invite code and link. If they haven't loaded yet, it loads
 * them first. If that fails, it shows a message and doesn't call `use`.
 */
const withInvitation = (use: (invitation: InviteModel) => unknown) => async () => {
  const invitation = await ask(inviteFriendsDataProvider().ensureLoaded())
  if (invitation) use(invitation)
}

const card = 'flex flex-col items-start gap-8 rounded-w-12 bg-white/10 p-16 text-start'

/** Page where the user invites friends, and sees whom they have invited. */
export function VomoInviteFriendsPage() {
  const data = inviteFriendsDataProvider()
  const { value: invitation, error } = useWatch(data)
  const count = invitation?.inviteCount ?? UNKNOWN
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Invite friends')} />
      <div className="flex min-h-0 grow flex-col gap-12 overflow-y-auto p-12 pb-[calc(12*var(--w)+env(safe-area-inset-bottom))] *:shrink-0">
        <button
          className={card}
          disabled={!invitation?.inviteCount && !invitation?.previouslyOwned}
          onClick={() => router.push(InviteFriendsDetailsRoute())}
        >
          <Title icon="assets/images/invite_friends_icon_green.webp">{tr('Friends you invited')}</Title>
          <span className="flex w-full items-center justify-between font-bold sp-36">
            {count}
            {!!invitation?.inviteCount && (
              <AssetGenImage src="assets/images/invite_friends_arrow.webp" className="size-18" matchTextDirection />
            )}
          </span>
          <span className="text-white/60 sp-12">{tr('Invited {} friends in total', count)}</span>
        </button>
        <section className={card}>
          <Title icon="assets/images/invite_friends_icon_exteranl.webp">{tr('Invite your friends to Vomo')}</Title>
          <button
            className="flex min-h-54 items-center gap-12 font-bold sp-36"
            onClick={withInvitation(({ inviteCode }) => copyText(inviteCode))}
          >
            <bdi>{invitation?.inviteCode ?? UNKNOWN}</bdi>
            <AssetGenImage src="assets/images/invite_copy.webp" alt={tr('Copy')} className="size-16" />
          </button>
          <div className="flex gap-16">
            <ShareButton
              icon="assets/images/invite_whatsapp.webp"
              label={tr('Whatsapp')}
              onTap={withInvitation(shareByWhatsApp)}
            />
            <ShareButton
              icon="assets/images/invite_copylink.webp"
              label={tr('Via Link')}
              onTap={withInvitation(({ linkUrl }) => copyText(linkUrl))}
            />
          </div>
        </section>
        {data.bindingEnd > serverNow() && (
          <CodeEntry key={data.bindingEnd} end={data.bindingEnd} onOver={() => data.invalidate()} />
        )}
        <div className="flex flex-col">
          {/* This list waits for the invitation, since the form above would push it down. */}
          {(invitation ?? error) !== undefined && (
            <PagedItems list={inviteFriendsUserDataProvider()}>{(friend) => <Friend friend={friend} />}</PagedItems>
          )}
        </div>
      </div>
    </VomoCommonBGView>
  )
}

const Title = ({ icon, children }: { icon: AssetImage; children: ReactNode }) => (
  <h2 className="flex items-center gap-8 font-medium sp-14">
    <AssetGenImage src={icon} className="size-26" />
    {children}
  </h2>
)

const ShareButton = ({ icon, label, onTap }: { icon: AssetImage; label: string; onTap: () => void }) => (
  <button className="flex min-w-56 flex-col items-center gap-6 sp-12" onClick={onTap}>
    <AssetGenImage src={icon} className="size-56" />
    {label}
  </button>
)

const Friend = ({ friend: { avatar, gender, nick, time, diamond } }: { friend: InviteUserModel }) => (
  <div className="flex items-center gap-10 py-10">
    <VomoAvatarWidget avatar={avatar} gender={gender} size={40} />
    <div className="min-w-0 grow sp-14">
      <p dir="auto" className="truncate font-semibold">
        {nick}
      </p>
      <p className="text-white/60 sp-12">
        {time ? (
          <>
            {tr('First-time Recharge')} <bdi>{formatString(time, 'yyyy-MM-dd')}</bdi>
          </>
        ) : (
          tr('Not Recharged')
        )}
      </p>
    </div>
    <span className="flex items-center gap-10 sp-14">
      <AssetGenImage src="assets/images/diamond_icon.webp" className="size-10" />
      {diamond}
    </span>
  </div>
)
