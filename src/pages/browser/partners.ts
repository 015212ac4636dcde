import { envProvider } from '../../config/env'
import { originOf } from './web_page'

/** Addresses of partners' pages, each by the way it begins: the origin, and perhaps a part of the path. */
const pages = () => {
  const { webRootUrl } = envProvider().state
  const ticketGames = `${webRootUrl}/h5/ticket-game/`
  return {
    /** Games that sign the user in with a token. */
    tokenGames: [`${webRootUrl}/h5/game/`, ticketGames],
    /** Those of them that have names of their own for what they take. */
    ticketGames: [ticketGames],
    cashiers: [`${webRootUrl}/h5/cashier/`],
    supportChats: [`${webRootUrl}/h5/support-chat/`],
  }
}

/** A longer host that begins like a partner's is another one. */
export const isOf = (kind: keyof ReturnType<typeof pages>, address: string): boolean =>
  pages()[kind].some((page) => originOf(page) === originOf(address) && new URL(address).href.startsWith(page))

const usual = { tokenKey: 'token', uidKey: 'uid', payloadKey: 'ext' }
const ofTicketGames = { tokenKey: 'platAuthCode', uidKey: 'platUserId', payloadKey: 'platPayload' }
/** How a game calls its parameters. */
export const channelParamConfig = (address: string) => (isOf('ticketGames', address) ? ofTicketGames : usual)
