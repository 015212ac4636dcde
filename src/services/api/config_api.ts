import { text } from '../../model/record'
import { dataOr, facade, get, none, post, required } from './endpoint'

export const ConfigApi = facade('ConfigApi', {
  /** A text of the remote configuration; empty for none. */
  getConfigId: post('/api/system/config/getConfigById', (configId: string) => ({ configId }), dataOr(text, '')),
  getLongLinkUrl: get('/config/long-link-url', none, required(text)),
})
