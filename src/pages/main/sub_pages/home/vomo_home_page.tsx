import { useState } from 'react'
import { router } from '#/router/app_router'
import { lazyPage } from '#/router/lazy_page'
import { RankPageRoute, SearchPageRoute } from '#/router/routes'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { importWhenIdle } from '#/utils/wait'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoPartyTabWidget } from './vomo_party_tab_widget'

const VomoGamePage = lazyPage(() =>
  import('#/pages/main/sub_pages/game/vomo_game_page').then((page) => page.VomoGamePage),
)
const PartyTipRedWidget = lazyPage(
  async () => (await importWhenIdle(() => import('#/pages/game/party/party_tip_red_widget'))).PartyTipRedWidget,
)
const SignUpButton = lazyPage(
  async () => (await importWhenIdle(() => import('#/pages/daily_reward/sign_up_button'))).SignUpButton,
)

const ROOM = 1

/** The main page's tab "Party", with a list of parties and lists of rooms by country. */
export function VomoHomePage() {
  const [tab, setTab] = useState(ROOM)
  const isAuditing = deviceDataProvider().state?.isVersionAuditing
  const partyTab = (
    <span className="relative">
      {tr('Party')}
      {tab === ROOM && <PartyTipRedWidget />}
    </span>
  )
  return (
    <div
      className="relative flex size-full flex-col bg-cover pt-safe"
      style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
    >
      <header className="mb-8 flex h-56 shrink-0 items-center gap-16 pe-16">
        <TabBar
          tabs={[partyTab, tr('Room')]}
          index={tab}
          onIndexChange={setTab}
          className="me-auto h-48 ps-4"
          tabClassName="h-full px-12 pb-4 text-white/60 sp-14 aria-selected:font-bold aria-selected:text-white/90 aria-selected:sp-24"
          mark="h-7 w-32 rounded-full bg-linear-to-r from-[#ff4d4d] to-[#be4d2b]"
        />
        {!isAuditing && (
          <VomoIconButton
            icon="assets/images/icon_rank.webp"
            label={tr('Rank')}
            className="h-21 w-24"
            onClick={() => router.push(RankPageRoute())}
          />
        )}
        <VomoCreateRoomIconWidget />
        {!isAuditing && (
          <VomoIconButton
            icon="assets/images/icon_search.webp"
            label={tr('Search')}
            className="size-24"
            onClick={() => router.push(SearchPageRoute())}
          />
        )}
      </header>
      <TabPager index={tab} onIndexChange={setTab}>
        <VomoGamePage />
        <VomoPartyTabWidget />
      </TabPager>
      {tab === ROOM && !isAuditing && <SignUpButton />}
    </div>
  )
}

/** Button that opens the user's own room. If they have none, it lets them create one. */
function VomoCreateRoomIconWidget() {
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const hasRoom = !me || !!me.roomId
  return (
    <VomoIconButton
      icon={hasRoom ? 'assets/images/icon_room.webp' : 'assets/images/icon_room_create.webp'}
      label={hasRoom ? tr('My room') : tr('Create room')}
      className="size-24"
      onClick={async () => (await import('#/utils/links/link_handle')).LinkHandle.enterOwnRoom()}
    />
  )
}
