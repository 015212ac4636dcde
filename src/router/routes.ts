import { bool, dateTime, integer, oneOf, optional, or, real, route, text, texts } from './route'
import { EnterPasswordType, GetSMSType, UseCodePurpose } from './sms_code'

/** For a page that isn't there yet. Later: `() => import('../pages/search').then((page) => page.VomoSearchPage)`. */
const soon = (name: string) => () => import('../pages/coming_page').then((page) => page.comingPage(name))

export const RootRoute = route('/', {}, async () => () => null)
export const AppStarterPageRoute = route('/app-starer', {}, () =>
  import('../pages/app_starter/vomo_app_starter_page').then((page) => page.VomoAppStarterPage),
)
export const VomoAppStarterBannerRouter = route('/splash', {}, () =>
  import('../pages/app_starter/vomo_app_star_banner').then((page) => page.VomoAppStarBanner),
)
export const SplashBannerPageRoute = route('/splash-banner', {}, () =>
  import('../pages/app_starter/vomo_splash_banner_page').then((page) => page.VomoSplashBannerPage),
)

export const LoginPageRoute = route('/login', {}, () =>
  import('../pages/login/vomo_login_page').then((page) => page.VomoLoginPage),
)
export const EnterPhonePageRoute = route(
  '/login/enter-phone',
  { countryISOCode: text, isBind: or(bool, false), isNeedPwd: or(bool, true) },
  () => import('../pages/login/vomo_enter_phone_page').then((page) => page.VomoEnterPhonePage),
)
export const EnterPasswordPageRoute = route(
  '/login/enter-password',
  {
    areaCode: text,
    phone: text,
    code: optional(text),
    enterPasswordType: oneOf(EnterPasswordType),
    countryCode: text,
    bind: or(bool, false),
  },
  () => import('../pages/login/vomo_enter_password_page').then((page) => page.VomoEnterPasswordPage),
)
export const EnterCodePageRoute = route(
  '/login/enter-code',
  {
    areaCode: text,
    phone: text,
    purpose: oneOf(UseCodePurpose),
    getSMSType: oneOf(GetSMSType),
    countryISOCode: text,
    bind: or(bool, false),
    isNeedPwd: or(bool, true),
  },
  () => import('../pages/login/vomo_enter_code_page').then((page) => page.VomoEnterCodePage),
)
export const PerfectInfoPageRoute = route('/login/perfect-info', { countryISOCode: text }, () =>
  import('../pages/login/vomo_login_perfect_info_page').then((page) => page.VomoLoginPerfectInfoPage),
)

export const MainPageRoute = route(
  '/main',
  { isNewUser: or(bool, false) },
  () => import('../pages/main/vomo_main_page').then((page) => page.VomoMainPage),
  { plain: true },
)
export const VoiceRoomPageRoute = route(
  '/main/voice-room',
  {
    roomID: text,
    fromUid: optional(integer),
    gameURL: optional(text),
    isNeedOpenBigWin: optional(bool),
    isShowInviteTips: optional(bool),
    isNeedOpenTreasure: optional(bool),
  },
  () => import('../pages/room/voice_room/vomo_voice_room_page').then((page) => page.VomoVoiceRoomPage),
  { viewKey: ({ roomID }) => `room_${roomID}` },
)
export const SearchPageRoute = route('/main/search', {}, soon('VomoSearchPage'))
export const MeGiftWallPageRoute = route('/main/me-gift-wall-page', { targetUid: integer }, soon('VomoMeGiftWallPage'))
export const RankPageRoute = route('/main/rank', {}, soon('VomoAppRankPage'))
export const BrowserPageRoute = route(
  '/main/app-web',
  { url: text, hiddenAppBar: optional(bool), fitTopPadding: optional(bool) },
  soon('VomoBrowserPage'),
)
export const P2PChatSettingPageRoute = route(
  '/main/p2p-chat-setting',
  { targetId: integer, isPinned: or(bool, false), recvOpt: or(integer, 0) },
  () => import('../pages/p2p_chat/p2p_chat_setting_page').then((page) => page.P2PChatSettingPage),
)
export const MeEditPageRoute = route('/main/me-edit', {}, soon('VomoMeEditPage'))
export const MeAlbumPageRoute = route('/main/me-album', {}, soon('VomoMeAlbumPage'))
export const LevelPageRoute = route('/main/level', { initialIndex: or(integer, 0) }, soon('VomoLevelPage'))
export const DailyRewardPageRoute = route('/main/daily-reward', {}, soon('VomoDailyRewardPage'))
export const MeHomePageRoute = route(
  '/main/me-homepage',
  { userUid: integer, isPopChat: bool, isScrollGiftWall: or(bool, false) },
  soon('VomoMeHomePage'),
)
export const MeWalletPageRoute = route('/main/me-wallet', { initialIndex: or(integer, 0) }, soon('VomoMeWalletPage'))
export const AristocracyPageRoute = route(
  '/main/me-aristocracy',
  { initialIndex: optional(integer) },
  soon('VomoAristocracyPage'),
)
export const CelebriltyTitlePageRoute = route('/main/me-celebrilty-title', {}, soon('VomoCelebriltyTitlePage'))
export const VomoAristocracyRecordPageRoute = route(
  '/main/me-aristocracy-record',
  {},
  soon('VomoAristocracyRecordPage'),
  { plain: true },
)
export const MeVisitorsPageRoute = route('/main/me-visitors', {}, soon('VomoMeVisitorsPage'))
export const P2PChatPageRoute = route(
  '/main/p2p-chat',
  { targetUID: text, isOnRoom: bool },
  () => import('../pages/p2p_chat/p2p_chat_page').then((page) => page.P2PChatPage),
  { viewKey: ({ targetUID }) => `chat_${targetUID}` },
)
export const FAQPageRoute = route('/main/faq', {}, soon('VomoFAQPage'))
export const MeWalletDetailsPageRoute = route(
  '/main/me-wallet-details',
  { currencyType: integer },
  soon('VomoMeWalletDetailsPage'),
)
export const MeFollowPageRoute = route('/main/me-follow', { isFollowing: bool }, soon('VomoMeFollowPage'))
export const ReportPageRoute = route('/main/report', { targetId: integer, reportType: integer }, soon('VomoReportPage'))
export const VomoSettingPageRoute = route('/main/setting', {}, soon('VomoSettingPage'))
export const LanguagePageRoute = route('/main/setting/language', {}, soon('VomoLanguagePage'))
export const SettingAccountSecurityPageRoute = route(
  '/main/setting/me-set-account-security',
  {},
  soon('VomoSettingAccountSecurityPage'),
)
export const SetAboutUsPageRoute = route('/main/setting/me-set-about', {}, soon('VomoSetAboutUsPage'))
export const MeBlackListPageRoute = route('/main/setting/me-black', {}, soon('VomoMeBackListPage'))
export const MeBackPackPageRoute = route(
  '/main/me-backpack',
  { initialIndex: or(integer, 0) },
  soon('VomoMeBackPackPage'),
)
export const VomoStorePageRoute = route('/main/me-store', {}, soon('VomoStorePage'))
export const DynamicMePageRoute = route('/main/dynamic-me', {}, soon('VomoDynamicMePage'))
export const DynamicMeListPageRoute = route(
  '/main/dynamic-me-list',
  {
    isFetchByTime: or(bool, true),
    startTime: or(text, ''),
    endTime: or(text, ''),
    longitude: or(real, 0),
    latitude: or(real, 0),
  },
  soon('DynamicMeListPage'),
)
export const DynamicMeMemoriesPageRoute = route('/main/dynamic-me-memories', {}, soon('DynamicMeMemoriesPage'))
export const DynamicMeMemoriesMapPageRoute = route(
  '/main/dynamic-me-memories-map',
  {},
  soon('DynamicMeMemoriesMapPage'),
)
export const DynamicMatchPageRoute = route(
  '/main/dynamic-match',
  { longitude: real, latitude: real },
  soon('VomoDynamicMatchPage'),
)
export const TransferPageRoute = route('/main/transfer', { targetUID: text }, soon('VomoTransferPage'))
export const TransferResultPageRoute = route(
  '/main/transfer-result',
  {
    targetUID: text,
    isGoldenTicket: bool,
    amount: integer,
    operatingTime: dateTime,
    remark: text,
    showGoWallet: or(bool, false),
  },
  soon('VomoTransferResultPage'),
)
export const SystemMsgPageRoute = route(
  '/main/message-system-chat',
  { targetUID: text, showName: optional(text) },
  () => import('../pages/main/sub_pages/message/vomo_system_chat_page').then((page) => page.VomoSystemChatPage),
  { plain: true },
)
export const InviteFriendsRoute = route('/main/invite_friends', {}, soon('VomoInviteFriendsPage'))
export const InviteFriendsDetailsRoute = route('/main/invite_friends_details', {}, soon('InviteFriendsDetailsPage'), {
  plain: true,
})
export const RevenueRecordsRoute = route('/main/revenue_records', {}, soon('RevenueRecordsPage'), { plain: true })
export const GameMyPartyPageRoute = route('/main/game-party-my', {}, soon('GamePartyMyPage'))
export const GamePartyCreatPageRoute = route(
  '/main/game-party-creat',
  { partyId: optional(integer) },
  soon('GamePartyCreatPage'),
)
export const GamePartyDetialPageRoute = route(
  '/main/game-party-detial',
  { partyId: integer },
  soon('GamePartyDetialPage'),
)
export const VomoVipPageRoute = route('/main/me-vip', { initIndex: or(integer, 0) }, soon('VomoVipPage'))
export const VomoVipSetMsgPageRoute = route('/main/me-vip-setmsg', {}, soon('VomoVipSetMsgPage'))
export const BadgePageRoute = route('/main/me-badge', { initialIndex: optional(integer) }, soon('VomoBadgePage'))
export const VomoVipBillPageRoute = route('/main/me-vip-bill', {}, soon('VomoVipDetailsPage'))
export const PhotoPreviewPageRoute = route(
  '/main/photo-preview',
  { initialIndex: optional(integer), imageUrls: optional(texts) },
  soon('PhotoPreviewPage'),
)
export const SingleImagePreviewPageRoute = route(
  '/main/single-image-preview',
  { imagePath: optional(text), imageUrl: optional(text) },
  () => import('../pages/p2p_chat/single_image_preview').then((page) => page.SingleImagePreview),
)
export const DebugPageRoute = route('/main/debug', {}, soon('VomoDebugPage'))
export const NewDynamicPublicPageRoute = route(
  '/main/new-dynamic-public',
  { fileUrl: optional(text), type: integer, invitationId: integer },
  soon('NewVomoDynamicPublicPage'),
)
export const DynamicDetailPageRoute = route('/main/dynamic-detail', { id: integer }, soon('VomoDynamicDetailPage'))
export const NewDynamicDetailPageRoute = route(
  '/main/new-dynamic-detail',
  { id: integer },
  soon('NewVomoDynamicDetailPage'),
)
export const AddressSearchPageRoute = route('/main/address-search', {}, soon('VomoAddressSearchPage'))
export const NewVomoDynamicMapPageRoute = route('/main/new-dynamic-map', {}, soon('NewVomoDynamicMapPage'))
export const VideoPreviewPageRoute = route('/main/video-preview', { videoUrl: optional(text) }, () =>
  import('../pages/p2p_chat/video_preview').then((page) => page.VideoPreview),
)
export const DynamicCameraPageRoute = route(
  '/main/dynamic-camera',
  { invitationId: integer },
  soon('VomoDynamicCameraPage'),
)
export const FriendRoomPageRoute = route('/main/friend_room', {}, soon('VomoFriendRoomPage'))
export const DynamicPostListPagePageRoute = route(
  '/main/dynamic_post_list',
  { index: optional(integer) },
  soon('DynamicPostListPage'),
)
export const HomeOfficialPageRoute = route('/main/home_official', {}, soon('VomoOldHomeOfficialPage'))
export const HomeCalendarPageRoute = route('/main/home_calendar', {}, soon('VomoOldHomeCalendarPage'))
export const HomeUserRankPageRoute = route('/main/home_user_rank', {}, soon('VomoOldHomeRankPage'))
export const AboutUsPageRoute = route('/main/about-us', {}, soon('AboutPage'))
export const RoomMusicMyPlayerPageRoute = route('/main/room_music_my_player', {}, soon('VomoRoomMusicMyPlayerPage'))
export const RoomMusicMyLocalMusicPageRoute = route(
  '/main/room_music_my_local_music_list',
  {},
  soon('VomoRoomMusicMyLocalMusicPage'),
)
export const VomoGameSquarePageRoute = route(
  '/main/game_square',
  { hotRoomList: optional(texts) },
  soon('VomoGameSquarePage'),
)
