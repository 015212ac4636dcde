import { TokenApi } from '#/services/api/token_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { channelParamConfig, isPartnerPage } from './partners'

/**
 * Returns the URL at which a web page starts. For some partners' games, it contains the user's token and number. If the
 * token can't be loaded, the game opens without it.
 */
export async function startUrlOf(address: string): Promise<string> {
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
