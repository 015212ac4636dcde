import { TokenData } from '#/model/common/token_data'
import { text } from '#/model/record'
import { endpointGroup, get, noParameters, required } from './endpoint'
import { ofRoom } from './room/parameters'

/** Endpoints for the tokens with which the user signs in to the services for voice, chat, games and pushes. */
export const TokenApi = endpointGroup('TokenApi', {
  getAgoraToken: get('/api/agora/token', ofRoom, required(text)),
  getTimToken: get('/token/tim', noParameters, required(TokenData), 'repeatedByCaller'),
  getGameToken: get('/game/token', noParameters, required(text)),
  getLongLinkToken: get('/token/long-link', noParameters, required(text), 'repeatedByCaller'),
})
