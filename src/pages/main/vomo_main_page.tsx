import { useLayoutEffect } from 'react'
import { router } from '#/router/app_router'
import { lazyPage } from '#/router/lazy_page'
import { NewVomoDynamicMapPageRoute, RankPageRoute, VoiceRoomPageRoute } from '#/router/routes'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tabIndexProvider } from '#/services/state_manager/tab_index'
import { useWatch } from '#/state/use_state_object'
import { useAfterPaint } from '#/utils/after_paint'
import { delayIdleWork, preloadPage, retryImport, whenIdle } from '#/utils/wait'
import { Outlines } from '#/widgets/list_view/outlines'
import { TabPager } from '#/widgets/tab_pager'
import { MainTabBar } from './main_tab_bar'
import { VomoHomePage } from './sub_pages/home/vomo_home_page'
import { useDoubleTapToExit } from './use_double_tap_to_exit'

const outlines = <Outlines className="size-full pt-100" />
const VomoOldHomePage = lazyPage(
  () => import('./sub_pages/old_home/vomo_old_home_page').then((page) => page.VomoOldHomePage),
  outlines,
)
const VomoMePage = lazyPage(() => import('./sub_pages/me/vomo_me_page').then((page) => page.VomoMePage), outlines)
const VomoMessagePage = lazyPage(
  () => import('./sub_pages/message/vomo_message_page').then((page) => page.VomoMessagePage),
  outlines,
)

const homes = [<VomoHomePage key="home" />, <VomoOldHomePage key="old" />]
const messages = <VomoMessagePage key="message" />
const me = <VomoMePage key="me" />

const MAP = 2
const MESSAGES = 3
const ME = 4

type Services = typeof import('./main')
let loaded: Services | undefined
/**
 * Starts the services of the main page, and returns a function that stops them. Stores their module in `loaded`: a
 * change of language mounts the page again, and the new page must start them before the old one stops them, so that
 * they keep running.
 */
function startServices(services: Services, isNewUser: boolean) {
  loaded = services
  const main = services.mainProvider()
  const release = main.listen()
  main.showStartPrompts(isNewUser)
  return release
}

/** Main page of a signed-in user, with its tabs. */
export function VomoMainPage({ isNewUser }: { isNewUser: boolean }) {
  const wanted = useWatch(tabIndexProvider())
  // Links can contain any number.
  const tab = [0, 1, MESSAGES, ME].includes(wanted) ? wanted : 0
  const setTab = (index: number) => {
    tabIndexProvider().state = index
  }
  // If a link has started the application, the server's response comes after the first render.
  const isAuditing = useWatch(deviceDataProvider(), (settings) => settings?.isVersionAuditing ?? false)
  useDoubleTapToExit()
  // A layout effect runs before the effects of the tabs. So code that the tabs load when idle comes after the services
  // and the next pages.
  useLayoutEffect(() => {
    const main = loaded
      ? Promise.resolve(startServices(loaded, isNewUser))
      : Promise.all([delayIdleWork(retryImport(() => import('./main'))), whenIdle()]).then(([services]) =>
          startServices(services, isNewUser),
        )
    for (const page of [VomoMePage, VomoOldHomePage, VomoMessagePage, VoiceRoomPageRoute, RankPageRoute])
      preloadPage(page)
    return () => void main.then((release) => release())
  }, [])

  const open = (index: number) => {
    if (index === MAP) return void router.push(NewVomoDynamicMapPageRoute())
    // A tap on the open tab notifies its listeners, which refresh the content.
    if (index === wanted) tabIndexProvider().notifyListeners()
    else setTab(index)
    if (index === ME) void myUserInfoProvider().syncMyUserInfo()
  }
  return (
    <div className="size-full bg-page pb-safe text-white">
      <div className="relative flex size-full">
        {/* The key mounts the tabs again, because they read the setting only once. */}
        <TabPager key={`${isAuditing}`} index={useAfterPaint(tab)} onIndexChange={setTab} canSwipe={false}>
          {isAuditing ? homes.toReversed() : homes}
          <i key="map" />
          {messages}
          {me}
        </TabPager>
        <MainTabBar index={tab} onTap={open} />
      </div>
    </div>
  )
}
