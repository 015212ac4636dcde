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
  /** Where the parameters of a POST go: "params" is the address. */
  keys: or(text, null),
}) {}

/** The path of a request, which must lie under the root of the API: it carries the user's login. */
function pathOf(url: string): string {
  const root = envProvider().state.apiBaseUrl
  const { href } = new URL(root + url)
  if (!url.startsWith('/') || !href.startsWith(`${root}/`)) throw new TypeError(`no path of the API: ${url}`)
  return href.slice(root.length)
}

/** Sends a request that a web page asks for, signed as ours are. Gives what the page is told: a name and a value. */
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
