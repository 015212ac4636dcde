import { vomoAppFlyerManagerProvider } from '../../services/appflyer/vomo_app_flyer_manager'
import { LinkHandle } from '../../utils/link_handle'
import { SpUtil } from '../../utils/sp_util'

/** Follows the links that a start banner and a campaign have left for the main page. */
export async function openSavedLinks(): Promise<void> {
  void vomoAppFlyerManagerProvider().doActionAtMainPage()
  const link = await SpUtil.getString('splash_route_url', '')
  await SpUtil.setString('splash_route_url', '')
  if (link) LinkHandle.openUrl(link)
}
