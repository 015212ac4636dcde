import { type UIEvent, useEffect, useRef, useState } from 'react'
import { UNKNOWN } from '#/extension/ex_int'
import { myBadgeListStateProvider } from '#/pages/main/sub_pages/me/badge/badge_lists'
import { VomoMeHomepageBadge } from '#/pages/main/sub_pages/me/badge/vomo_me_homepage_badge'
import { VomoMeHomePageGiftWall } from '#/pages/main/sub_pages/me/gift_wall/vomo_me_homepage_gift_wall'
import { pageHomeViewModelProvider } from '#/pages/main/sub_pages/me/page_home_view_model'
import { usePage } from '#/router/page_stack'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { scrollBehavior } from '#/utils/motion'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { LoadFailure } from '#/widgets/list_view/loaded'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { BanNotice } from './ban_notice'
import { HomepageBottomBar } from './homepage_bottom_bar'
import { HomepageHeader } from './homepage_header'
import { HomepageToolbar } from './homepage_toolbar'
import { VomoMeHomepageProfile } from './vomo_me_homepage_profile'

interface Props {
  userUid: number
  /**
   * True if a tap on "Chat" only closes this page, for example because it was opened from the chat with this user. If
   * false, the tap opens the chat.
   */
  isPopChat: boolean
  /** True if the page scrolls down to the gifts as soon as it opens. */
  isScrollGiftWall: boolean
}

/** Profile page of any user, including the signed-in one. */
export function VomoMeHomePage({ userUid, isPopChat, isScrollGiftWall }: Props) {
  const page = usePage()
  const model = pageHomeViewModelProvider(userUid)
  const { value, error, isLoading } = useWatch(model)
  const home = model.preview
  const user = home.userBaseInfo
  const isOwn = isMe(userUid)
  const badges = useWatch(myBadgeListStateProvider(userUid)).value?.length ?? UNKNOWN
  const [tab, setTab] = useState(0)
  const [isTitleShown, setTitleShown] = useState(false)
  const [isEffectOver, setEffectOver] = useState(false)
  const scroller = useRef<HTMLDivElement>(null)

  /** Returns the scroll position at which the tabs reach the toolbar and stick there. */
  const stickyPositionOf = (box: HTMLElement) => {
    const [header, tabs] = box.firstElementChild!.children as unknown as [HTMLElement, HTMLElement]
    return header.offsetHeight - Number.parseFloat(getComputedStyle(tabs).top)
  }
  useEffect(() => {
    if (!isScrollGiftWall) return
    const timer = setTimeout(() => {
      const { current: box } = scroller
      box?.scrollTo({ top: stickyPositionOf(box), behavior: scrollBehavior() })
    }, 100)
    return () => clearTimeout(timer)
  }, [isScrollGiftWall])

  const updateTitle = ({ currentTarget: box }: UIEvent<HTMLElement>) =>
    setTitleShown(box.scrollTop > (340 / 375) * box.clientWidth)
  const open = (index: number) => {
    const { current: box } = scroller
    if (box) box.scrollTop = Math.min(box.scrollTop, stickyPositionOf(box))
    setTab(index)
  }

  if (!value && (error !== undefined || !isLoading))
    return (
      <VomoCommonBGView>
        <VomoSimpleAppBar />
        <LoadFailure of={model} />
      </VomoCommonBGView>
    )
  return (
    <div className="relative flex size-full flex-col bg-page pb-safe text-white [--top:max(env(safe-area-inset-top),var(--status-bar,0px))]">
      <AssetGenImage src="assets/images/common_header_bg.webp" className="absolute inset-0 size-full" />
      <div ref={scroller} className="isolate min-h-0 grow overflow-y-auto overscroll-contain" onScroll={updateTitle}>
        <div className="flex min-h-full flex-col">
          <HomepageHeader uid={userUid} home={home} isOwn={isOwn} />
          <TabBar
            tabs={[tr('Gifts'), tr('Honor({})', badges), tr('Profile')]}
            index={tab}
            onIndexChange={open}
            className={`sticky! top-[calc(56*var(--w)+var(--top))] z-1 h-56 gap-8 px-8 ${isTitleShown ? 'bg-[#1f120b]' : ''}`}
            tabClassName="h-full px-8 font-medium text-white/60 sp-16 aria-selected:text-white"
            mark="mb-8 h-4 w-20 rounded-full bg-[#17ebad]"
          />
          {/* At least as high as the space below the tabs, so that these don't move when a short tab opens. */}
          <div
            className="flex flex-col pb-16"
            style={{
              minHeight: `calc(100cqh - ${isOwn ? 112 : 187} * var(--w) - var(--top) - env(safe-area-inset-bottom))`,
            }}
          >
            <TabPager index={tab} onIndexChange={open}>
              <VomoMeHomePageGiftWall targetUid={userUid} />
              <VomoMeHomepageBadge uid={userUid} isOwn={isOwn} />
              <VomoMeHomepageProfile user={user} />
            </TabPager>
          </div>
        </div>
      </div>
      {user?.blocked && <BanNotice record={home.blackMagJson} />}
      {!isOwn && (
        <HomepageBottomBar uid={userUid} user={user} onChat={isPopChat ? () => page.close(true) : undefined} />
      )}
      <HomepageToolbar uid={userUid} home={home} isOwn={isOwn} isTitleShown={isTitleShown} />
      {user?.dynamicEffect?.animationUrl && !isEffectOver && (
        <div className="pointer-events-none absolute inset-0">
          <VomoEffectPlayer src={user.dynamicEffect.animationUrl} loop onComplete={() => setEffectOver(true)} />
        </div>
      )}
    </div>
  )
}
