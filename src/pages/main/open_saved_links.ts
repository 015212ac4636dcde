import { vomoAppFlyerManagerProvider } from '../../services/appflyer/vomo_app_flyer_manager'
import { LinkHandle } from '../../utils/link_handle'
import { SpUtil } from '../../utils/sp_util'
import { VomoVersionPage } from '../settings/vomo_version_page'

/** Follows the links that a start banner and a campaign have left for the main page. */
export async function openSavedLinks(): Promise<void> {
  void followCampaign()
  const link = await SpUtil.getString('splash_route_url', '')
  await SpUtil.setString('splash_route_url', '')
  if (link) LinkHandle.openUrl(link)
}

/** Where an update has to come first, it would lead nowhere. */
async function followCampaign() {
  if (!(await VomoVersionPage.checkUpdate())) void vomoAppFlyerManagerProvider().doActionAtMainPage()
}
