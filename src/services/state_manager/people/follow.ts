import { type BaseUserInfo, UserRelationStatusEnum } from '#/model/me/base_user_info'
import { act } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { Notifier } from '#/state/notifier'
import { userInfoProvider } from './user_info'

/**
 * The latest follow or unfollow by the signed-in user, with their new relation to that user. Views that show such a
 * relation listen to this.
 */
export const lastFollowChange = new Notifier<{ uid: number; relation: UserRelationStatusEnum } | null>(null)

/** Returns whether the signed-in user follows this user. */
export function isFollowed(user: Pick<BaseUserInfo, 'followRelation'> | null | undefined): boolean {
  const { FOLLOW_FOLLOWING, FOLLOW_MUTUAL } = UserRelationStatusEnum
  return user?.followRelation === FOLLOW_FOLLOWING || user?.followRelation === FOLLOW_MUTUAL
}

/** Follows or unfollows a user. Returns whether that was done. `done` is the text of the toast after success. */
export function follow(uid: number, isFollowing = true, done?: string): Promise<boolean> {
  const change = async (uid: number, isFollowing: boolean) => {
    const relation = await UserApi.userFollow(uid, isFollowing)
    if (relation === null) return false
    lastFollowChange.state = { uid, relation }
    userInfoProvider.existing(uid)?.invalidate()
    void myUserInfoProvider().syncMyUserInfo() // updates the number of followed users
    return true
  }
  return act(`follow ${uid}`, [uid, isFollowing], change, { done })
}
