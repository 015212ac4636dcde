import { BaseServerResponse } from '#/model/common/server_response'
import { authenticationIsLoginProvider, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { HttpError, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

/** Codes that are an answer to the caller, not a failure. */
const codesForCaller = [4054, ReplyCode.giftNotice, ReplyCode.playerTaken]

/** Judges the code in each reply. A refusal is a failure, and the user is told why, unless they have signed out since. */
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
          () => {}, // without the words for it, it still is that refusal
        )
    }
  } catch (error) {
    throw new HttpError('server response format error', reply, error)
  }
  throw new HttpError(refusal, reply)
}
