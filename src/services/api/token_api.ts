import { TokenData } from '#/model/common/token_data'
import { text } from '#/model/record'
import { facade, get, none, required } from './endpoint'
import { ofRoom } from './room/parameters'

/** What the other services ask for at their doors. */
export const TokenApi = facade('TokenApi', {
  getAgoraToken: get('/api/agora/token', ofRoom, required(text)),
  getTimToken: get('/token/tim', none, required(TokenData)),
  getGameToken: get('/game/token', none, required(text)),
  getLongLinkToken: get('/token/long-link', none, required(text)),
})
