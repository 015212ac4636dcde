import { envProvider } from '#/config/env'
import { jsonObject, or, record, text } from '#/model/record'
import { request } from '#/services/http/api_client'
import type { HttpError } from '#/services/http/http_client'
import { ReplyCode } from '#/services/http/reply_code'
import { offerRecharge } from './vomo_game_recharge_modal'

class PageRequest extends record('PageRequest', {
  method: text,
  url: text,
  param: or(jsonObject, null),
  /** `params` puts the parameters of a POST request into the URL. Any other value puts them into the body. */
  keys: or(text, null),
}) {}

/** Returns the path of a request. Throws if it leads out of the API, because the request carries the user's login. */
function pathOf(url: string): string {
  const root = envProvider().state.apiBaseUrl
  const { href } = new URL(root + url)
  if (!url.startsWith('/') || !href.startsWith(`${root}/`)) throw new TypeError(`not a path of the API: ${url}`)
  return href.slice(root.length)
}

/**
 * Sends a signed API request for a web page. Returns the name and the value of the response for the page, also after an
 * error. If the user has too few coins, also offers to buy some.
 */
export async function requestForPage(data: unknown, page: string): Promise<{ name: string; value: unknown }> {
  const { method, url, keys, param: given } = PageRequest.fromJson(data)
  const language = new URL(page.replaceAll('#', '')).searchParams.get('language')
  const param = language === null ? given : { ...given, language }
  const isGet = method.toLowerCase() === 'get'
  const inAddress = isGet || keys === 'params'
  try {
    const path = pathOf(url)
    const { body } = await request({
      ...(isGet ? { method: 'GET', sending: 'repeatable' } : { method: 'POST', sending: 'once' }),
      path,
      query: inAddress ? param : null,
      body: isGet ? null : inAddress ? {} : param,
      isFromWebPage: true,
    })
    return { name: 'apiCaller', value: body }
  } catch (error) {
    const { message, reply, code } = error as HttpError
    if (code === ReplyCode.fewCoins) void offerRecharge()
    return { name: 'apiCallerError', value: { message, response: reply?.body ?? null } }
  }
}
