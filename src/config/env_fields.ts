/** Addresses and keys that are fixed when the application is built. */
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
  /** Further hosts that resize pictures when asked to. */
  readonly pictureHosts: readonly string[]
  /** Origins of web pages that may ask the application for something. */
  readonly pageHosts: readonly string[]
  /** Pages of partners, each by the way its address begins. */
  readonly partners: {
    /** Games that sign the user in with a token. */
    readonly tokenGames: readonly string[]
    /** Those of them that have names of their own for what they take. */
    readonly ticketGames: readonly string[]
    readonly cashiers: readonly string[]
    readonly supportChats: readonly string[]
  }
  /** Whether coins are sold on web pages of others, too. */
  readonly hasWebCashiers: boolean
  readonly mapTiles: string
  /** Whom the map thanks for them. */
  readonly mapCredit: string
  readonly mapHost: string
  readonly mapKey: string
  readonly supportMail: string
  /** A public one, and the two of the message service. */
  readonly pingHosts: readonly string[]
}
