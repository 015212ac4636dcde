import { envProvider } from '#/config/env'
import type { EnvFields } from '#/config/env_fields'
import { originOf } from './web_page'

/** A longer host that begins like a partner's is another one. */
export const isPartnerPage = (kind: keyof EnvFields['partners'], address: string): boolean =>
  envProvider().state.partners[kind].some(
    (page) => originOf(page) === originOf(address) && new URL(address).href.startsWith(page),
  )

const usual = { tokenKey: 'token', uidKey: 'uid', payloadKey: 'ext' }
const ofTicketGames = { tokenKey: 'platAuthCode', uidKey: 'platUserId', payloadKey: 'platPayload' }
/** How a game calls its parameters. */
export const channelParamConfig = (address: string) => (isPartnerPage('ticketGames', address) ? ofTicketGames : usual)
