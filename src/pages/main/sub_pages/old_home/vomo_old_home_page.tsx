import { useState } from 'react'
import { envProvider } from '#/config/env'
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { coverOf, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { DynamicPostListPage } from '#/pages/main/sub_pages/dynamic/older/dynamic_post_list_page'
import { PostTypeBottomSheet } from '#/pages/main/sub_pages/dynamic/older/post_type_sheet'
import { VomoDynamicPublicPage } from '#/pages/main/sub_pages/dynamic/older/vomo_dynamic_public_page'
import { uploadMedia } from '#/pages/main/sub_pages/dynamic/upload_media'
import { router } from '#/router/app_router'
import { HomeCalendarPageRoute, HomeOfficialPageRoute, MeHomePageRoute } from '#/router/routes'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useListen, useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { BannerStrip } from '#/widgets/carousel/banner_strip'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { VomoNetworkImage } from '#/widgets/network_image'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoOldHomeMyActivityPage } from './vomo_old_home_my_activity_page'
import {
  oldHomeBannerListProvider,
  oldHomeDynamicListProvider,
  oldHomeUserListProvider,
} from './vomo_old_home_provider'

/**
 * Lets the user choose the kind of a new post, then a picture or video, and uploads it. Then opens the form for the
 * rest.
 */
async function publish(): Promise<void> {
  const label = await PostTypeBottomSheet.show()
  if (!label) return
  const [file] = await showAssetPicker(1, true)
  const [fileUrl] = (file && (await uploadMedia([file], 'old_home_dynamic_upload'))) ?? []
  if (!fileUrl) return
  const isSent = await router.push<boolean>(<VomoDynamicPublicPage fileUrl={fileUrl} label={label} />)
  if (isSent) oldHomeDynamicListProvider().invalidate()
}

const entries: readonly [label: Text, icon: AssetImage, open: () => unknown][] = [
  ['Invite', 'assets/images/ic_colorful_invite.png', () => LinkHandle.openOwnPage(envProvider().state.agentInviteUrl)],
  ['Map', 'assets/images/ic_colorful_map.png', publish],
  ['Official', 'assets/images/ic_colorful_official.png', () => router.push(HomeOfficialPageRoute())],
  ['Calendar', 'assets/images/ic_colorful_calendar.png', () => router.push(HomeCalendarPageRoute())],
  ['Favorities', 'assets/images/ic_colorful_favorities.png', () => router.push(<DynamicPostListPage index={1} />)],
  ['My Activity', 'assets/images/ic_colorful_enrolled.png', () => router.push(<VomoOldHomeMyActivityPage />)],
]

/**
 * The main page's tab "Home", with posts and a list of users. While an app store reviews this version, it is the first
 * tab instead of the second.
 */
export function VomoOldHomePage() {
  const [tab, setTab] = useState(0)
  const { value: banners = [], isLoading, error } = useWatch(oldHomeBannerListProvider())
  // When the posts are reloaded, this also reloads the banners if they had failed.
  useListen(oldHomeDynamicListProvider(), (posts) => {
    if (posts.isLoading && error !== undefined) oldHomeBannerListProvider().invalidate()
  })
  const isAuditing = deviceDataProvider().state?.isVersionAuditing
  return (
    <div
      className="flex size-full flex-col bg-cover bg-page pt-safe"
      style={{
        backgroundImage: 'url(assets/images/me_header_bg.webp), url(assets/images/common_header_bg.webp)',
        backgroundSize: '100% auto, cover',
        backgroundRepeat: 'no-repeat',
      }}
    >
      <nav className="flex shrink-0 gap-10 overflow-x-auto px-16 pt-16 pb-12">
        {entries.map(([label, icon, open]) => (
          <button key={label} className="flex w-68 shrink-0 flex-col items-center gap-4" onClick={open}>
            <AssetGenImage src={icon} className="size-50" />
            <span className="w-full truncate text-center sp-12">{tr(label)}</span>
          </button>
        ))}
      </nav>
      {(isLoading || banners.length > 0) && (
        <BannerStrip
          banners={banners.map(({ picUrl, jumpLink }, i) => ({ key: i, picture: picUrl, link: jumpLink }))}
          period={2000}
          className="mx-16 h-100"
        />
      )}
      <TabBar
        tabs={isAuditing ? [tr('Share')] : [tr('Share'), tr('People')]}
        index={tab}
        onIndexChange={setTab}
        className="h-44 px-8"
        tabClassName="h-full px-12 text-white/60 sp-14 aria-selected:font-semibold aria-selected:text-white"
        mark="mb-6 h-3 w-15 rounded-full bg-white"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <Posts />
        {!isAuditing && <People />}
      </TabPager>
    </div>
  )
}

const loadingOutlines = <Outlines className="grid grid-cols-2 gap-12" place="h-200 rounded-w-10" />

/**
 * Posts in two columns, which are filled in turn. Since the columns are independent, cards of different heights leave
 * no gaps.
 */
function Posts() {
  const posts = oldHomeDynamicListProvider()
  return (
    <div className="flex min-h-0 grow flex-col overflow-y-auto px-16 pb-80">
      <Loaded of={posts} loading={loadingOutlines}>
        {(list) => (
          <div className="flex gap-12">
            {[0, 1].map((column) => (
              <div key={column} className="flex w-165 flex-col gap-12">
                {list
                  .filter((_, i) => i % 2 === column)
                  .map((post) => (
                    <PostCard key={post.id} post={post} />
                  ))}
              </div>
            ))}
          </div>
        )}
      </Loaded>
    </div>
  )
}

/** Pictures that show the kind of a post. The index is the `label` of the post (1 to 5). */
const tags: readonly (AssetImage | undefined)[] = [
  undefined,
  'assets/images/post/post_type_food.png',
  'assets/images/post/post_type_travel.png',
  'assets/images/post/post_type_show.png',
  'assets/images/post/post_type_agc.png',
  'assets/images/post/post_type_think.png',
]

function PostCard({ post }: { post: DynamicListBeanModel }) {
  const { label, address, context, sendUser, isCollect } = post
  const tag = tags[label ?? 0]
  return (
    <button
      className="w-full overflow-clip rounded-w-10 bg-white/10 text-start [contain-intrinsic-size:auto_220px] [content-visibility:auto]"
      onClick={() => void openMoment(post)}
    >
      <span className="relative block min-h-180">
        <VomoNetworkImage src={coverOf(post, 165)} width={165} height={180} />
        {tag && <AssetGenImage src={tag} className="absolute start-0 top-0 h-20 w-65" />}
        {address && (
          <span className="absolute end-6 bottom-6 flex max-w-100 items-center gap-2 rounded-full bg-black/60 px-6 py-2 sp-10">
            <AssetGenImage src="assets/images/ic_location.webp" className="size-12 shrink-0" />
            <span dir="auto" className="truncate">
              {address}
            </span>
          </span>
        )}
      </span>
      <span className="flex flex-col gap-6 p-8">
        {context && (
          <span dir="auto" className="line-clamp-2 sp-13">
            {context}
          </span>
        )}
        <span className="flex items-center gap-6 text-white/60 sp-12">
          <VomoAvatarWidget avatar={sendUser?.avatar} gender={sendUser?.gender} size={16} />
          <span className="me-auto flex min-w-0">
            <span dir="auto" className="truncate">
              {sendUser?.nick}
            </span>
          </span>
          {isCollect && label !== ACTIVITY && (
            <AssetGenImage src="assets/images/ic_charm_heart.webp" className="size-14 shrink-0" />
          )}
        </span>
      </span>
    </button>
  )
}

function People() {
  return (
    <div className="flex min-h-0 grow flex-col overflow-y-auto px-16 pb-80">
      <Loaded of={oldHomeUserListProvider()} loading={loadingOutlines}>
        {(list) => (
          <div className="grid grid-cols-2 gap-12">
            {list.map((user) => (
              <UserCard key={user.uid} user={user} />
            ))}
          </div>
        )}
      </Loaded>
    </div>
  )
}

const UserCard = ({ user: { uid, avatar, nick, userNo, userDesc } }: { user: BaseUserInfo }) => (
  <button
    className="overflow-clip rounded-w-10 bg-white/10 text-start [contain-intrinsic-size:auto_200px] [content-visibility:auto]"
    onClick={() => router.push(MeHomePageRoute({ userUid: uid, isPopChat: false }))}
  >
    {avatar ? (
      <VomoNetworkImage src={avatar} width={165} height={130} />
    ) : (
      <AssetGenImage src="assets/images/default_header.webp" className="h-130 w-full object-cover" />
    )}
    <span className="flex flex-col gap-2 p-8">
      <span dir="auto" className="truncate font-semibold sp-14">
        {nick}
      </span>
      <span className="text-white/80 sp-12">{tr('ID: {}', userNo ?? '')}</span>
      <span dir="auto" className="h-16 truncate text-white/60 sp-12">
        {userDesc}
      </span>
    </span>
  </button>
)
