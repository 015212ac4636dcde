/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly WEB_HOST: string
  readonly SIGN_SECRET: string
  readonly AGORA_APP_ID: string
  readonly APPSFLYER_DEV_KEY: string
  readonly GOOGLE_CLIENT_ID: string
  readonly PICTURE_HOSTS: string
  readonly PAGE_HOSTS: string
  readonly TOKEN_GAMES: string
  readonly TICKET_GAMES: string
  readonly CASHIERS: string
  readonly SUPPORT_CHATS: string
  readonly WEB_CASHIERS: string
  readonly MAP_TILES: string
  readonly MAP_CREDIT: string
  readonly MAP_HOST: string
  readonly MAP_KEY: string
  readonly SUPPORT_MAIL: string
  readonly PING_HOSTS: string
}

interface Navigator {
  /** Missing in Safari and Firefox. */
  readonly connection?: { readonly saveData: boolean }
}

declare namespace React {
  interface CSSProperties {
    [variable: `--${string}`]: string | number | undefined
  }
}
