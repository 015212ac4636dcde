import { VomoLoginStatus } from '../../model/me/base_user_info'
import { overlay } from '../../overlay/overlay'
import { router } from '../../router/app_router'
import { EnterPasswordPageRoute } from '../../router/routes'
import { EnterPasswordType } from '../../router/sms_code'
import { UserApi } from '../../services/api/user_api'
import { Logger } from '../../utils/logger/logger'
import { tr } from '../../utils/translate'

/** Looks a number up, and leads on to the page that its account needs. */
export async function doEnterPhone(areaCode: string, phone: string, countryCode: string): Promise<void> {
  try {
    const { hasUser, status } = await overlay.loadingWhile(UserApi.hasUser(areaCode, phone), tr('Loading...'))
    if (hasUser && status !== VomoLoginStatus.needPassword)
      void router.push(
        EnterPasswordPageRoute({ areaCode, phone, countryCode, enterPasswordType: EnterPasswordType.login }),
      )
  } catch (error) {
    Logger.user('phone_lookup_failed', 'get has user error', error)
  }
}
