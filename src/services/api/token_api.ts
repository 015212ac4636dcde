import { TokenData } from '#/model/common/token_data'
import { text } from '#/model/record'
import { endpointGroup, get, noParameters, required } from './endpoint'
import { ofRoom } from './room/parameters'

/** What the other services ask for at their doors. */
export const TokenApi = endpointGroup('TokenApi', {
  getAgoraToken: get('/api/agora/token', ofRoom, required(text)),
  getTimToken: get('/token/tim', noParameters, required(TokenData)),
  getGameToken: get('/game/token', noParameters, required(text)),
  getLongLinkToken: get('/token/long-link', noParameters, required(text)),
})
