import { envProvider } from '#/config/env'
import type { EnvFields } from '#/config/env_fields'
import { originOf } from './web_page'

/**
 * Whether a URL belongs to a partner of this kind, for example to a shop for coins (`cashiers`). Compares whole hosts,
 * so `https://a.test.evil.test` doesn't pass as `https://a.test`.
 */
export const isPartnerPage = (kind: keyof EnvFields['partners'], address: string): boolean =>
  envProvider().state.partners[kind].some(
    (page) => originOf(page) === originOf(address) && new URL(address).href.startsWith(page),
  )

const usual = { tokenKey: 'token', uidKey: 'uid', payloadKey: 'ext' }
const ofTicketGames = { tokenKey: 'platAuthCode', uidKey: 'platUserId', payloadKey: 'platPayload' }
/** Returns the names of the URL parameters that a game expects. */
export const channelParamConfig = (address: string) => (isPartnerPage('ticketGames', address) ? ofTicketGames : usual)
