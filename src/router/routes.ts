import { bool, dateTime, integer, linkedRoute, oneOf, optional, real, route, text, texts, withDefault } from './route'
import { EnterPasswordType, GetSMSType, UseCodePurpose } from './sms_code'

export const RootRoute = route('/', {}, async () => () => null)
export const AppStarterPageRoute = route('/app-starer', {}, () =>
  import('#/pages/app_starter/vomo_app_starter_page').then((page) => page.VomoAppStarterPage),
)
export const VomoAppStarterBannerRouter = route('/splash', {}, () =>
  import('#/pages/app_starter/vomo_app_star_banner').then((page) => page.VomoAppStarBanner),
)
export const SplashBannerPageRoute = route('/splash-banner', {}, () =>
  import('#/pages/app_starter/vomo_splash_banner_page').then((page) => page.VomoSplashBannerPage),
)

export const LoginPageRoute = route('/login', {}, () =>
  import('#/pages/login/vomo_login_page').then((page) => page.VomoLoginPage),
)
export const EnterPhonePageRoute = route(
  '/login/enter-phone',
  { countryISOCode: text, isBind: withDefault(bool, false), isNeedPwd: withDefault(bool, true) },
  () => import('#/pages/login/vomo_enter_phone_page').then((page) => page.VomoEnterPhonePage),
)
export const EnterPasswordPageRoute = route(
  '/login/enter-password',
  {
    areaCode: text,
    phone: text,
    code: optional(text),
    enterPasswordType: oneOf(EnterPasswordType),
    countryCode: text,
    bind: withDefault(bool, false),
  },
  () => import('#/pages/login/vomo_enter_password_page').then((page) => page.VomoEnterPasswordPage),
)
export const EnterCodePageRoute = route(
  '/login/enter-code',
  {
    areaCode: text,
    phone: text,
    purpose: oneOf(UseCodePurpose),
    getSMSType: oneOf(GetSMSType),
    countryISOCode: text,
    bind: withDefault(bool, false),
    isNeedPwd: withDefault(bool, true),
  },
  () => import('#/pages/login/vomo_enter_code_page').then((page) => page.VomoEnterCodePage),
)
export const PerfectInfoPageRoute = route('/login/perfect-info', { countryISOCode: text }, () =>
  import('#/pages/login/vomo_login_perfect_info_page').then((page) => page.VomoLoginPerfectInfoPage),
)

export const MainPageRoute = route(
  '/main',
  { isNewUser: withDefault(bool, false) },
  () => import('#/pages/main/vomo_main_page').then((page) => page.VomoMainPage),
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
    request: optional(integer),
  },
  () => import('#/pages/room/voice_room/vomo_voice_room_page').then((page) => page.VomoVoiceRoomPage),
  { viewKey: ({ roomID }) => `room_${roomID}` },
)
export const SearchPageRoute = linkedRoute('/main/search', {}, () =>
  import('#/pages/search/vomo_search_page').then((page) => page.VomoSearchPage),
)
export const MeGiftWallPageRoute = linkedRoute('/main/me-gift-wall-page', { targetUid: integer }, () =>
  import('#/pages/main/sub_pages/me/gift_wall/vomo_me_gift_wall_page').then((page) => page.VomoMeGiftWallPage),
)
export const RankPageRoute = linkedRoute('/main/rank', {}, () =>
  import('#/pages/rank/vomo_app_rank_page').then((page) => page.VomoAppRankPage),
)
export const BrowserPageRoute = linkedRoute(
  '/main/app-web',
  { url: text, hiddenAppBar: optional(bool), fitTopPadding: optional(bool) },
  () => import('#/pages/browser/vomo_browser_page').then((page) => page.VomoBrowserPage),
)
export const P2PChatSettingPageRoute = route(
  '/main/p2p-chat-setting',
  { targetId: integer, isPinned: withDefault(bool, false), recvOpt: withDefault(integer, 0) },
  () => import('#/pages/p2p_chat/p2p_chat_setting_page').then((page) => page.P2PChatSettingPage),
)
export const MeEditPageRoute = linkedRoute('/main/me-edit', {}, () =>
  import('#/pages/main/sub_pages/me/edit/vomo_me_edit_page').then((page) => page.VomoMeEditPage),
)
export const MeAlbumPageRoute = linkedRoute('/main/me-album', {}, () =>
  import('#/pages/main/sub_pages/me/album/vomo_me_album_page').then((page) => page.VomoMeAlbumPage),
)
export const LevelPageRoute = linkedRoute('/main/level', { initialIndex: withDefault(integer, 0) }, () =>
  import('#/pages/level/vomo_level_page').then((page) => page.VomoLevelPage),
)
export const DailyRewardPageRoute = linkedRoute('/main/daily-reward', {}, () =>
  import('#/pages/daily_reward/vomo_daily_reward_page').then((page) => page.VomoDailyRewardPage),
)
export const MeHomePageRoute = linkedRoute(
  '/main/me-homepage',
  { userUid: integer, isPopChat: bool, isScrollGiftWall: withDefault(bool, false) },
  () => import('#/pages/main/sub_pages/me/homepage/vomo_me_home_page').then((page) => page.VomoMeHomePage),
)
export const MeWalletPageRoute = linkedRoute('/main/me-wallet', { initialIndex: withDefault(integer, 0) }, () =>
  import('#/pages/main/sub_pages/me/wallet/vomo_me_wallet_page').then((page) => page.VomoMeWalletPage),
)
export const AristocracyPageRoute = linkedRoute('/main/me-aristocracy', { initialIndex: optional(integer) }, () =>
  import('#/pages/main/sub_pages/me/aristocracy/vomo_aristocracy_page').then((page) => page.VomoAristocracyPage),
)
export const CelebriltyTitlePageRoute = linkedRoute('/main/me-celebrilty-title', {}, () =>
  import('#/pages/main/sub_pages/me/aristocracy/vomo_celebrilty_title_page').then(
    (page) => page.VomoCelebriltyTitlePage,
  ),
)
export const VomoAristocracyRecordPageRoute = linkedRoute(
  '/main/me-aristocracy-record',
  {},
  () =>
    import('#/pages/main/sub_pages/me/aristocracy/vomo_aristocracy_record_page').then(
      (page) => page.VomoAristocracyRecordPage,
    ),
  { plain: true, isCounted: true },
)
export const MeVisitorsPageRoute = linkedRoute('/main/me-visitors', {}, () =>
  import('#/pages/main/sub_pages/me/visitors/vomo_me_visitors_page').then((page) => page.VomoMeVisitorsPage),
)
export const P2PChatPageRoute = linkedRoute(
  '/main/p2p-chat',
  { targetUID: text, isOnRoom: bool },
  () => import('#/pages/p2p_chat/p2p_chat_page').then((page) => page.P2PChatPage),
  { viewKey: ({ targetUID }) => `chat_${targetUID}` },
)
export const FAQPageRoute = linkedRoute('/main/faq', {}, () =>
  import('#/pages/settings/vomo_faq_page').then((page) => page.VomoFAQPage),
)
export const MeWalletDetailsPageRoute = linkedRoute('/main/me-wallet-details', { currencyType: integer }, () =>
  import('#/pages/main/sub_pages/me/wallet/vomo_me_wallet_details_page').then((page) => page.VomoMeWalletDetailsPage),
)
export const MeFollowPageRoute = linkedRoute('/main/me-follow', { isFollowing: bool }, () =>
  import('#/pages/main/sub_pages/me/follow/vomo_me_follow_page').then((page) => page.VomoMeFollowPage),
)
export const ReportPageRoute = route('/main/report', { targetId: integer, reportType: integer }, () =>
  import('#/pages/report/vomo_report_page').then((page) => page.VomoReportPage),
)
export const VomoSettingPageRoute = linkedRoute('/main/setting', {}, () =>
  import('#/pages/settings/vomo_setting_page').then((page) => page.VomoSettingPage),
)
export const LanguagePageRoute = route('/main/setting/language', {}, () =>
  import('#/pages/settings/vomo_language_page').then((page) => page.VomoLanguagePage),
)
export const SettingAccountSecurityPageRoute = linkedRoute('/main/setting/me-set-account-security', {}, () =>
  import('#/pages/settings/vomo_setting_account_security_page').then((page) => page.VomoSettingAccountSecurityPage),
)
export const SetAboutUsPageRoute = linkedRoute('/main/setting/me-set-about', {}, () =>
  import('#/pages/settings/vomo_set_about_us_page').then((page) => page.VomoSetAboutUsPage),
)
export const MeBlackListPageRoute = route('/main/setting/me-black', {}, () =>
  import('#/pages/main/sub_pages/me/black_list/vomo_me_back_list_page').then((page) => page.VomoMeBackListPage),
)
export const MeBackPackPageRoute = linkedRoute('/main/me-backpack', { initialIndex: withDefault(integer, 0) }, () =>
  import('#/pages/main/sub_pages/me/backpack/vomo_me_back_pack_page').then((page) => page.VomoMeBackPackPage),
)
export const VomoStorePageRoute = linkedRoute('/main/me-store', {}, () =>
  import('#/pages/main/sub_pages/me/store/vomo_store_page').then((page) => page.VomoStorePage),
)
export const DynamicMePageRoute = linkedRoute('/main/dynamic-me', {}, () =>
  import('#/pages/main/sub_pages/dynamic/mine/vomo_dynamic_me_page').then((page) => page.VomoDynamicMePage),
)
export const DynamicMeListPageRoute = linkedRoute(
  '/main/dynamic-me-list',
  {
    isFetchByTime: withDefault(bool, true),
    startTime: withDefault(text, ''),
    endTime: withDefault(text, ''),
    longitude: withDefault(real, 0),
    latitude: withDefault(real, 0),
  },
  () => import('#/pages/main/sub_pages/dynamic/memories/dynamic_me_list_page').then((page) => page.DynamicMeListPage),
)
export const DynamicMeMemoriesPageRoute = linkedRoute('/main/dynamic-me-memories', {}, () =>
  import('#/pages/main/sub_pages/dynamic/memories/dynamic_me_memories_page').then((page) => page.DynamicMeMemoriesPage),
)
export const DynamicMeMemoriesMapPageRoute = linkedRoute('/main/dynamic-me-memories-map', {}, () =>
  import('#/pages/main/sub_pages/dynamic/memories/dynamic_me_memories_map_page').then(
    (page) => page.DynamicMeMemoriesMapPage,
  ),
)
export const DynamicMatchPageRoute = route('/main/dynamic-match', { longitude: real, latitude: real }, () =>
  import('#/pages/main/sub_pages/dynamic/match/vomo_dynamic_match_page').then((page) => page.VomoDynamicMatchPage),
)
export const TransferPageRoute = route('/main/transfer', { targetUID: text }, () =>
  import('#/pages/transfer/vomo_transfer_page').then((page) => page.VomoTransferPage),
)
export const TransferResultPageRoute = route(
  '/main/transfer-result',
  {
    targetUID: text,
    isGoldenTicket: bool,
    amount: integer,
    operatingTime: dateTime,
    remark: text,
    showGoWallet: withDefault(bool, false),
  },
  () => import('#/pages/transfer/vomo_transfer_result_page').then((page) => page.VomoTransferResultPage),
)
export const SystemMsgPageRoute = route(
  '/main/message-system-chat',
  { targetUID: text, showName: optional(text) },
  () => import('#/pages/main/sub_pages/message/vomo_system_chat_page').then((page) => page.VomoSystemChatPage),
  { plain: true, isCounted: true },
)
export const InviteFriendsRoute = linkedRoute('/main/invite_friends', {}, () =>
  import('#/pages/main/sub_pages/me/invite_friends/vomo_invite_friends_page').then(
    (page) => page.VomoInviteFriendsPage,
  ),
)
export const InviteFriendsDetailsRoute = linkedRoute(
  '/main/invite_friends_details',
  {},
  () =>
    import('#/pages/main/sub_pages/me/invite_friends/invite_friends_details_page').then(
      (page) => page.InviteFriendsDetailsPage,
    ),
  {
    plain: true,
    isCounted: true,
  },
)
export const RevenueRecordsRoute = linkedRoute(
  '/main/revenue_records',
  {},
  () => import('#/pages/main/sub_pages/me/invite_friends/revenue_records_page').then((page) => page.RevenueRecordsPage),
  { plain: true, isCounted: true },
)
export const GameMyPartyPageRoute = linkedRoute('/main/game-party-my', {}, () =>
  import('#/pages/game/party/game_party_my_page').then((page) => page.GamePartyMyPage),
)
export const GamePartyCreatPageRoute = route('/main/game-party-creat', { partyId: optional(integer) }, () =>
  import('#/pages/game/party/game_party_creat_page').then((page) => page.GamePartyCreatPage),
)
export const GamePartyDetialPageRoute = linkedRoute('/main/game-party-detial', { partyId: integer }, () =>
  import('#/pages/game/party/game_party_detial_page').then((page) => page.GamePartyDetialPage),
)
export const VomoVipPageRoute = linkedRoute('/main/me-vip', { initIndex: withDefault(integer, 0) }, () =>
  import('#/pages/main/sub_pages/me/vip/vomo_vip_page').then((page) => page.VomoVipPage),
)
export const VomoVipSetMsgPageRoute = route('/main/me-vip-setmsg', {}, () =>
  import('#/pages/main/sub_pages/me/vip/vomo_vip_set_msg_page').then((page) => page.VomoVipSetMsgPage),
)
export const BadgePageRoute = linkedRoute('/main/me-badge', { initialIndex: optional(integer) }, () =>
  import('#/pages/main/sub_pages/me/badge/vomo_badge_page').then((page) => page.VomoBadgePage),
)
export const VomoVipBillPageRoute = linkedRoute('/main/me-vip-bill', {}, () =>
  import('#/pages/main/sub_pages/me/vip/vomo_vip_details_page').then((page) => page.VomoVipDetailsPage),
)
export const PhotoPreviewPageRoute = route(
  '/main/photo-preview',
  { initialIndex: optional(integer), imageUrls: optional(texts) },
  () => import('#/pages/main/sub_pages/me/photo_preview/photo_preview_page').then((page) => page.PhotoPreviewPage),
)
export const SingleImagePreviewPageRoute = route(
  '/main/single-image-preview',
  { imagePath: optional(text), imageUrl: optional(text) },
  () => import('#/pages/p2p_chat/single_image_preview').then((page) => page.SingleImagePreview),
)
export const DebugPageRoute = route('/main/debug', {}, () =>
  import('#/pages/debug/vomo_debug_page').then((page) => page.VomoDebugPage),
)
export const NewDynamicPublicPageRoute = route(
  '/main/new-dynamic-public',
  { fileUrl: optional(text), type: integer, invitationId: integer },
  () =>
    import('#/pages/main/sub_pages/dynamic/compose/new_vomo_dynamic_public_page').then(
      (page) => page.NewVomoDynamicPublicPage,
    ),
)
export const DynamicDetailPageRoute = linkedRoute('/main/dynamic-detail', { id: integer }, () =>
  import('#/pages/main/sub_pages/dynamic/older/vomo_dynamic_detail_page').then((page) => page.VomoDynamicDetailPage),
)
export const NewDynamicDetailPageRoute = linkedRoute('/main/new-dynamic-detail', { id: integer }, () =>
  import('#/pages/main/sub_pages/dynamic/detail/new_vomo_dynamic_detail_page').then(
    (page) => page.NewVomoDynamicDetailPage,
  ),
)
export const AddressSearchPageRoute = route('/main/address-search', {}, () =>
  import('#/pages/main/sub_pages/dynamic/map/vomo_address_search_page').then((page) => page.VomoAddressSearchPage),
)
export const NewVomoDynamicMapPageRoute = linkedRoute('/main/new-dynamic-map', {}, () =>
  import('#/pages/main/sub_pages/dynamic/map/new_vomo_dynamic_map_page').then((page) => page.NewVomoDynamicMapPage),
)
export const VideoPreviewPageRoute = route(
  '/main/video-preview',
  { videoUrl: optional(text), loop: withDefault(bool, false) },
  () => import('#/pages/p2p_chat/video_preview').then((page) => page.VideoPreview),
)
export const DynamicCameraPageRoute = route('/main/dynamic-camera', { invitationId: integer }, () =>
  import('#/pages/main/sub_pages/dynamic/camera/vomo_dynamic_camera_page').then((page) => page.VomoDynamicCameraPage),
)
export const FriendRoomPageRoute = linkedRoute('/main/friend_room', {}, () =>
  import('#/pages/main/sub_pages/home/friend_room/vomo_friend_room_page').then((page) => page.VomoFriendRoomPage),
)
export const DynamicPostListPagePageRoute = linkedRoute('/main/dynamic_post_list', { index: optional(integer) }, () =>
  import('#/pages/main/sub_pages/dynamic/older/dynamic_post_list_page').then((page) => page.DynamicPostListPage),
)
export const HomeOfficialPageRoute = linkedRoute('/main/home_official', {}, () =>
  import('#/pages/main/sub_pages/old_home/vomo_old_home_official_page').then((page) => page.VomoOldHomeOfficialPage),
)
export const HomeCalendarPageRoute = linkedRoute('/main/home_calendar', {}, () =>
  import('#/pages/main/sub_pages/old_home/vomo_old_home_calendar_page').then((page) => page.VomoOldHomeCalendarPage),
)
export const HomeUserRankPageRoute = linkedRoute('/main/home_user_rank', {}, () =>
  import('#/pages/main/sub_pages/old_home/vomo_old_home_rank_page').then((page) => page.VomoOldHomeRankPage),
)
export const AboutUsPageRoute = linkedRoute('/main/about-us', {}, () =>
  import('#/pages/settings/about_page').then((page) => page.AboutPage),
)
export const RoomMusicMyPlayerPageRoute = route('/main/room_music_my_player', {}, () =>
  import('#/pages/room/voice_room/widgets/music/vomo_room_music_my_player_page').then(
    (page) => page.VomoRoomMusicMyPlayerPage,
  ),
)
export const RoomMusicMyLocalMusicPageRoute = route('/main/room_music_my_local_music_list', {}, () =>
  import('#/pages/room/voice_room/widgets/music/vomo_room_music_my_local_music_page').then(
    (page) => page.VomoRoomMusicMyLocalMusicPage,
  ),
)
export const VomoGameSquarePageRoute = linkedRoute('/main/game_square', { hotRoomList: optional(texts) }, () =>
  import('#/pages/main/sub_pages/game_square/vomo_game_square_page').then((page) => page.VomoGameSquarePage),
)
