import { BaseServerResponse } from '../../model/common/server_response'
import { showCenterToast } from '../../widgets/vomo_toast'
import { HttpError, type Stage } from './http_client'

/** Codes that are an answer to the caller, not a failure. */
const answers = [200, 4054, 10203, 4062]

/** Judges the code in each reply, and tells the user why a request failed. */
export const envelopeStage: Stage = async (request, next) => {
  const reply = await next(request)
  const { code, message } = BaseServerResponse.fromJson(reply.body)
  if (answers.includes(code)) return reply
  showCenterToast(message ?? '')
  throw new HttpError(message ?? '', reply)
}
