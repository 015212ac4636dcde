import { text } from '#/model/record'
import { FunctionResourceModel } from '#/model/room/function_resource'
import { Logger } from '#/utils/logger/logger'
import { dataOr, endpointGroup, get, listOf, noParameters, post, required } from './endpoint'
import { ofRoom } from './room/parameters'

export const ConfigApi = endpointGroup('ConfigApi', {
  /** Returns a text of the remote configuration, or an empty one if there is none. For JSON, use `readConfig`. */
  getConfigId: post(
    '/api/system/config/getConfigById',
    (configId: string) => ({ configId }),
    dataOr(text, ''),
    'repeatable',
  ),
  /**
   * Returns the games and functions that are available in a room, each with its positions in the application. With an
   * empty room id, returns those outside of rooms.
   */
  getFunctionList2: get('/api/resource/function2', ofRoom, listOf(FunctionResourceModel)),
  getLongLinkUrl: get('/config/long-link-url', noParameters, required(text), 'repeatedByCaller'),
})

/**
 * Loads an entry of the remote configuration, parses it as JSON, and converts it with `read`, which gets null if there
 * is no entry. Returns `otherwise` if any of this fails.
 */
export async function readConfig<T>(configId: string, read: (json: any) => T, otherwise: T): Promise<T> {
  try {
    return read(JSON.parse((await ConfigApi.getConfigId(configId)) || 'null'))
  } catch (error) {
    Logger.network('api_request_failed', `readConfig error: ${configId}`, error)
    return otherwise
  }
}
