import { type BaseUserInfo, VomoLoginStatus } from '#/model/me/base_user_info'
import { UserApi } from '#/services/api/user_api'
import { tr } from '#/utils/translate'

/**
 * Finds a user by their number. If they don't exist, have closed their account or are banned, returns a message to show
 * instead.
 */
export async function findUser(id: number): Promise<BaseUserInfo | string> {
  const user = (await UserApi.getUserPageHome(id))?.userBaseInfo
  if (!user || user.userStatus === VomoLoginStatus.logoff) return tr('User does not exist')
  if (user.blocked) return tr('User has been banned')
  return user.userStatus === VomoLoginStatus.normal ? user : tr('User does not exist')
}
