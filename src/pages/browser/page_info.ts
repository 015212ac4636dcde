import { jsonObject } from '#/model/record'
import { parseLink } from '#/utils/links/link_handle'
import { channelParamConfig } from './partners'

/** The JSON object that a parameter of an address holds. */
function objectIn(address: string, parameter: string): Readonly<Record<string, unknown>> | undefined {
  try {
    return jsonObject.read(JSON.parse(parseLink(address)?.searchParams.get(parameter) ?? ''))
  } catch {}
}

/** What an address says about the look of its page. */
export const pageInfoOf = (address: string) => objectIn(address, 'webviewinfo')

/** Which game an address opens, if it says so. */
export function gameIdOf(address: string): string | null {
  const payload = objectIn(address, channelParamConfig(address).payloadKey)
  if (payload) return payload.gameId == null ? null : `${payload.gameId}`
  return parseLink(address)?.searchParams.get('gameId') ?? null
}
