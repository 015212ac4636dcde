import { text } from '#/model/record'
import { FunctionResourceModel } from '#/model/room/function_resource'
import { Logger } from '#/utils/logger/logger'
import { dataOr, endpointGroup, get, listOf, noParameters, post, required } from './endpoint'
import { ofRoom } from './room/parameters'

export const ConfigApi = endpointGroup('ConfigApi', {
  /** A text of the remote configuration; empty for none. `readConfig` is for those in JSON. */
  getConfigId: post(
    '/api/system/config/getConfigById',
    (configId: string) => ({ configId }),
    dataOr(text, ''),
    'repeatable',
  ),
  /** The games that a room offers. */
  getFunctionList2: get('/api/resource/function2', ofRoom, listOf(FunctionResourceModel)),
  getLongLinkUrl: get('/config/long-link-url', noParameters, required(text)),
})

/** Reads a part of the configuration that is JSON, or null for none. Gives `otherwise` when that fails. */
export async function readConfig<T>(configId: string, read: (json: any) => T, otherwise: T): Promise<T> {
  try {
    return read(JSON.parse((await ConfigApi.getConfigId(configId)) || 'null'))
  } catch (error) {
    Logger.network('api_request_failed', `readConfig error: ${configId}`, error)
    return otherwise
  }
}
