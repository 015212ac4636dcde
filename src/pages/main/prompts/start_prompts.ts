import { signUpInfoProvider } from '#/pages/daily_reward/sign_up_provider'
import { VomoVersionPage } from '#/pages/settings/vomo_version_page'
import { MainPageRoute } from '#/router/routes'
import { HomeApi } from '#/services/api/home_api'
import { vomoAppFlyerManagerProvider } from '#/services/appflyer/vomo_app_flyer_manager'
import { isInRoomProvider } from '#/services/room_manager/is_in_room'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { isFirstToday } from '#/services/state_manager/first_today'
import { vomoAppVersionProvider } from '#/services/state_manager/vomo_app_version'
import { strategyPushControllerProvider } from '#/services/strategy_push/strategy_push_controller'
import { LinkHandle } from '#/utils/links/link_handle'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { retryWhileVisible } from '#/utils/watch_visibility'
import { whenUserIsFree } from '#/utils/when_user_is_free'
import { VomoUserGiftPackageAlter } from './vomo_user_gift_package_alter'

/**
 * Opens the link of a splash banner that the user has tapped, and shows the dialogs after the start: an update or the
 * welcome gifts. A forced update is shown alone.
 */
export async function showStartPrompts(isNewUser: boolean): Promise<void> {
  void openSplashLink()
  try {
    await showDialogs(isNewUser)
  } catch (error) {
    Logger.network('api_request_failed', 'Showing the prompts after the start failed', error)
  }
}

/** Opens the link of the splash banner, if the user has tapped it. */
async function openSplashLink() {
  const link = await SpUtil.getString('splash_route_url', '')
  await SpUtil.setString('splash_route_url', '')
  if (link) LinkHandle.openUrl(link)
}

async function showDialogs(isNewUser: boolean) {
  // A forced update blocks the application, so nothing else is shown.
  if (await VomoVersionPage.checkUpdate()) return
  void vomoAppFlyerManagerProvider().doActionAtMainPage()
  if (isNewUser) return showUserGiftPackage()
  void strategyPushControllerProvider().triggerRecommendedUserInRoomTimer()
  await showSignUp()
}

async function showUserGiftPackage() {
  const show = async () => {
    const pack = await HomeApi.getNewUserRewardPack()
    if (!pack) return true
    await whenUserIsFree(MainPageRoute.path)
    VomoUserGiftPackageAlter.show(pack)
    return true
  }
  const tryTo = () => show().catch(() => false)
  if (!(await tryTo())) await retryWhileVisible(null, loginSignal(), tryTo) // isNewUser is only true at this start
}

/**
 * Offers an optional update, unless the user is in a room. At the first start of a day, the home page asks the user to
 * check in. So the update is then offered only to users who have already checked in.
 */
async function showSignUp() {
  if (isInRoomProvider().state) return
  if (await isFirstToday('last_sign_up_show', 'last_sign_up_show_users')) {
    const { signedToday } = await signUpInfoProvider().future
    if (!signedToday) return
  }
  await showVersion()
}

async function showVersion() {
  const notice = await vomoAppVersionProvider().future
  if (!notice?.needUpdate) return
  await whenUserIsFree(MainPageRoute.path)
  VomoVersionPage.show(notice)
}
