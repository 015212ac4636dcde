import { text } from '../../model/record'
import { facade, get, none, required } from './endpoint'

export const TokenApi = facade('TokenApi', {
  getAgoraToken: get('/api/agora/token', (roomId: string) => ({ roomId }), required(text)),
  getLongLinkToken: get('/token/long-link', none, required(text)),
})
