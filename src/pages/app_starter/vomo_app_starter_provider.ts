import { router } from '../../router/app_router'
import { LoginPageRoute, MainPageRoute, PerfectInfoPageRoute } from '../../router/routes'
import { CommonApi } from '../../services/api/common_api'
import { AuthenticationController } from '../../services/state_manager/authentication_controller'
import {
  authenticationTokenProvider,
  authenticationUIDProvider,
} from '../../services/state_manager/authentication_state'

const SHORTEST = 500

/** Takes up the last login and opens the page that follows from it. */
export async function appStarter(): Promise<void> {
  const start = Date.now()
  await Promise.all([authenticationUIDProvider().future, authenticationTokenProvider().future])
  const status = await AuthenticationController.tryAutoLogin()
  await new Promise((resolve) => setTimeout(resolve, SHORTEST - (Date.now() - start)))
  if (status === 'ok') router.go(MainPageRoute())
  else if (status === 'needLogin') router.go(LoginPageRoute())
  else router.go(PerfectInfoPageRoute({ countryISOCode: (await CommonApi.getDefaultCountry()).isoCode }))
}
