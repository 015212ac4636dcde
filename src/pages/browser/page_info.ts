import { jsonObject } from '#/model/record'
import { parseLink } from '#/utils/links/link_handle'
import { channelParamConfig } from './partners'

/** Returns the JSON object in a URL parameter, or undefined if it is missing or invalid. */
function objectIn(address: string, parameter: string): Readonly<Record<string, unknown>> | undefined {
  try {
    return jsonObject.read(JSON.parse(parseLink(address)?.searchParams.get(parameter) ?? ''))
  } catch {}
}

/**
 * Returns the display options in a web page's URL, such as `title` and `hideAppBar`. Returns undefined if it has none.
 */
export const pageInfoOf = (address: string) => objectIn(address, 'webviewinfo')

/** Returns the id of the game that a URL opens, or null if the URL doesn't contain it. */
export function gameIdOf(address: string): string | null {
  const payload = objectIn(address, channelParamConfig(address).payloadKey)
  if (payload) return payload.gameId == null ? null : `${payload.gameId}`
  return parseLink(address)?.searchParams.get('gameId') ?? null
}
