/** URLs and keys that are fixed when the application is built. They come from the `.env` files. */
export interface EnvFields {
  readonly apiBaseUrl: string
  readonly privacyPolicyUrl: string
  readonly userAgreementUrl: string
  readonly shareUrl: string
  readonly webRootUrl: string
  readonly envName: string
  readonly webDebugEnabled: boolean
  readonly statisticsUrl: string
  readonly walletUrl: string
  readonly walletAgentUrl: string
  readonly agentUrl: string
  readonly agentInviteUrl: string
  readonly agoraAppId: string
  readonly appId: string
  readonly appsFlyerDevKey: string
  readonly payMonetaryUrl: string
  readonly bdUrl: string
  readonly walletHalfUrl: string
  readonly signSecret: string
  readonly userLevelUrl: string
  readonly payInfoUrl: string
  /** Other hosts that can resize our pictures. Those under the domain of `webRootUrl` can do it anyway. */
  readonly pictureHosts: readonly string[]
  /** Origins of web pages that may call functions of the application. */
  readonly pageHosts: readonly string[]
  /** Third-party web pages. Each entry is the start of a URL. */
  readonly partners: {
    /** Games that get the user's token as a URL parameter, to sign them in. */
    readonly tokenGames: readonly string[]
    /** Token games whose URL parameters have other names (`platAuthCode` instead of `token`). */
    readonly ticketGames: readonly string[]
    /** Pages that sell coins. */
    readonly cashiers: readonly string[]
    readonly supportChats: readonly string[]
  }
  /** Whether the application may open the pages in `cashiers`. */
  readonly hasWebCashiers: boolean
  /** URL of the map's pictures, with {z}, {x} and {y}. */
  readonly mapTiles: string
  /** Name of the map's provider, which is shown on the map. */
  readonly mapCredit: string
  readonly mapHost: string
  readonly mapKey: string
  readonly supportMail: string
  /** Up to three hosts to ping when a connection fails: a public one, and two of the message service. */
  readonly pingHosts: readonly string[]
}
