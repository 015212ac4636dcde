import { BaseServerResponse } from '#/model/common/server_response'
import { authenticationIsLoginProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { HttpError, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

/** Codes other than 200 that aren't errors. The caller gets the response and handles the code. */
const codesForCaller = [4054, ReplyCode.giftNotice, ReplyCode.playerTaken]

/**
 * Throws an `HttpError` if the code in the response's body is neither 200 nor one that the caller handles. Also shows
 * the server's reason, unless a web page made the request, or the user has signed out since it was sent.
 */
export const envelopeStage: Stage = async (request, next) => {
  const uid = authenticationUIDProvider().value
  const reply = await next(request)
  let refusal = ''
  try {
    const { code, message } = BaseServerResponse.fromJson(reply.body)
    if (code === ReplyCode.success) return reply
    refusal = message ?? ''
    if (!request.isFromWebPage) {
      if (codesForCaller.includes(code) || (code === ReplyCode.fewCoins && request.path === '/api/gift/send'))
        return reply
      if (!uid || authenticationIsLoginProvider().state)
        await import('./refusal').then(
          ({ showRefusal }) => showRefusal(code, refusal, request.path),
          () => {}, // if that code can't be loaded, the user sees no message, but the error below stays the same
        )
    }
  } catch (error) {
    throw new HttpError('server response format error', reply, error)
  }
  throw new HttpError(refusal, reply)
}
