import { TokenApi } from '#/services/api/token_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { channelParamConfig, isPartnerPage } from './partners'

/** Where a page begins. The games of some partners learn who plays; when there is no token, they ask by themselves. */
export async function entryOf(address: string): Promise<string> {
  if (!isPartnerPage('tokenGames', address)) return address
  try {
    const token = await TokenApi.getGameToken()
    const { userNo } = (await myUserInfoProvider().future).userBaseInfo
    const { tokenKey, uidKey } = channelParamConfig(address)
    return `${address}${address.includes('?') ? '&' : '?'}${tokenKey}=${token}&${uidKey}=${userNo}`
  } catch {
    return address
  }
}
