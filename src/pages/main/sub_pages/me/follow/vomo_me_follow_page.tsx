import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UserRow } from '#/pages/main/sub_pages/me/user_row'
import { follow, isFollowed } from '#/services/state_manager/people/follow'
import { tr } from '#/utils/translate'
import { VomoSimpleDarkTextButton } from '#/widgets/buttons/vomo_simple_dark_text_button'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { vomoMeFollowerDataListProvider } from './vomo_me_follower_data_list'

/** Page with the users whom the signed-in user follows, or with their followers. */
export const VomoMeFollowPage = ({ isFollowing }: { isFollowing: boolean }) => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={isFollowing ? tr('Following') : tr('Followers')} />
    <VomoListView list={vomoMeFollowerDataListProvider(isFollowing)} className="pb-safe">
      {(user) => (
        <UserRow
          user={user}
          note={<WarpUserTagsWidget user={user} iconSize={16} />}
          action={<FollowButton user={user} label={isFollowing ? tr('Unfollow') : tr('You follow')} />}
        />
      )}
    </VomoListView>
  </VomoCommonBGView>
)

async function unfollow({ uid }: BaseUserInfo): Promise<void> {
  const isSure = await VomoMessagePopUp.show(tr('Are you sure you want to Unfollow?'), 'row', {
    confirmTitle: tr('Unfollow'),
  })
  if (isSure) await follow(uid, false)
}

/** On narrow phones, the label is smaller and may have two lines, so that the levels beside it fit into one. */
const button = 'h-32 min-w-76 rounded-full font-medium sp-12 max-[350px]:w-76 max-[350px]:px-4 max-[350px]:sp-10'

/**
 * Button to follow a user. If the signed-in user follows them already, it shows `label` instead, and unfollows them
 * after a confirmation.
 */
const FollowButton = ({ user, label }: { user: BaseUserInfo; label: string }) =>
  isFollowed(user) ? (
    <VomoSimpleDarkTextButton className={`bg-white/10 text-white ${button}`} onClick={() => unfollow(user)}>
      {label}
    </VomoSimpleDarkTextButton>
  ) : (
    <VomoSimpleDarkTextButton
      className={`bg-golden text-on-gold ${button}`}
      onClick={() => follow(user.uid, true, tr('Follow successfully'))}
    >
      {tr('Follow')}
    </VomoSimpleDarkTextButton>
  )
