import { text } from '../../model/record'
import { FunctionResourceModel } from '../../model/room/function_resource'
import { data, dataOr, facade, get, guarded, lenientList, none, post, required } from './endpoint'
import { ofRoom } from './room/parameters'

export const ConfigApi = facade('ConfigApi', {
  /** A text of the remote configuration, mostly JSON; empty for none. */
  getConfigId: post(
    '/api/system/config/getConfigById',
    (configId: string) => ({ configId }),
    dataOr(text, ''),
    'repeatable',
  ),
  /** The games that a room offers. */
  getFunctionList2: guarded([], get('/api/resource/function2', ofRoom, data(lenientList(FunctionResourceModel)))),
  getLongLinkUrl: get('/config/long-link-url', none, required(text)),
})
