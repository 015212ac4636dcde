import { type BaseUserInfo, VomoLoginStatus } from '#/model/me/base_user_info'
import { UserApi } from '#/services/api/user_api'
import { tr } from '#/utils/translate'

/** The user with a number, or why nothing can be given to him. */
export async function findUser(id: number): Promise<BaseUserInfo | string> {
  const user = (await UserApi.getUserPageHome(id))?.userBaseInfo
  if (!user || user.userStatus === VomoLoginStatus.logoff) return tr('User does not exist')
  if (user.blocked) return tr('User has been banned')
  return user.userStatus === VomoLoginStatus.normal ? user : tr('User does not exist')
}
