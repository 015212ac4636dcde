import type { EnvFields } from './env_fields'

const { WEB_HOST, SIGN_SECRET, AGORA_APP_ID, APPSFLYER_DEV_KEY, PICTURE_HOSTS, DEV } = import.meta.env
const { PAGE_HOSTS, MAP_TILES, MAP_CREDIT, MAP_HOST, MAP_KEY, SUPPORT_MAIL, PING_HOSTS } = import.meta.env
const { TOKEN_GAMES, TICKET_GAMES, CASHIERS, SUPPORT_CHATS, WEB_CASHIERS } = import.meta.env
const host = WEB_HOST || globalThis.location?.origin
const words = (setting: string) => setting.split(' ').filter(Boolean)
const listed = (setting: string, ...localPages: string[]) =>
  setting ? words(setting) : localPages.map((path) => `${host}/h5/${path}/`)

export const envProd: EnvFields = {
  apiBaseUrl: `${host}/tesk`,
  privacyPolicyUrl: `${host}/policy.html`,
  userAgreementUrl: `${host}/protocol.html`,
  shareUrl: `${host}/h5-statics/share.html`,
  webRootUrl: host,
  envName: 'PROD',
  webDebugEnabled: DEV,
  statisticsUrl: `${host}/h5/statistics/index.html`,
  walletUrl: `${host}/h5/wallet/index.html`,
  walletAgentUrl: `${host}/h5/wallet/agent.html`,
  agentUrl: `${host}/h5/agent/index.html`,
  agentInviteUrl: `${host}/h5/agent/invite.html`,
  agoraAppId: AGORA_APP_ID,
  appId: 'com.vomo',
  appsFlyerDevKey: APPSFLYER_DEV_KEY,
  payMonetaryUrl: `${host}/h5/paymonetary/index.html`,
  bdUrl: `${host}/h5/bd/index.html`,
  walletHalfUrl: `${host}/h5/wallet/half.html`,
  signSecret: SIGN_SECRET,
  userLevelUrl: `${host}/h5/userlevel/index.html`,
  payInfoUrl: `${host}/h5/wallet/payInfo.html`,
  pictureHosts: words(PICTURE_HOSTS),
  pageHosts: [host, ...words(PAGE_HOSTS)],
  partners: {
    tokenGames: listed(TOKEN_GAMES, 'game', 'ticket-game'),
    ticketGames: listed(TICKET_GAMES, 'ticket-game'),
    cashiers: listed(CASHIERS, 'cashier'),
    supportChats: listed(SUPPORT_CHATS, 'support-chat'),
  },
  hasWebCashiers: WEB_CASHIERS !== 'no',
  mapTiles: MAP_TILES || `${host}/map/tiles/{z}/{x}/{y}.png`,
  mapCredit: MAP_CREDIT,
  mapHost: MAP_HOST || host,
  mapKey: MAP_KEY,
  supportMail: SUPPORT_MAIL || `support@${host?.replace(/^\w+:\/\/|:\d+$/g, '')}`,
  pingHosts: words(PING_HOSTS),
}
