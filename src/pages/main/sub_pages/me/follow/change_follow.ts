import type { BaseUserInfo } from '#/model/me/base_user_info'
import { follow, isFollowed } from '#/services/state_manager/people/follow'
import { tr } from '#/utils/translate'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'

/** Follows a user or, if the signed-in user follows them already, asks for a confirmation and unfollows them. */
export async function changeFollow(user: Pick<BaseUserInfo, 'uid' | 'followRelation'>, done?: string): Promise<void> {
  const isFollowing = isFollowed(user)
  const message = tr('Are you sure you want to Unfollow?')
  if (isFollowing && !(await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Unfollow') }))) return
  await follow(user.uid, !isFollowing, done)
}
