import { countTraffic } from '#/services/traffic_stats/count_traffic'
import { HttpError, type HttpReply, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

const isSuccess = ({ body }: HttpReply) => (body as { code?: unknown } | null)?.code === ReplyCode.success

/** Adds each request and its response to the traffic statistics. */
export const trafficStage: Stage = async (request, next) => {
  countTraffic((store) => store.recordHttpRequest(request))
  try {
    const reply = await next(request)
    countTraffic((store) => store.recordHttpResponse(request, reply, isSuccess(reply)))
    return reply
  } catch (error) {
    const reply = error instanceof HttpError ? error.reply : undefined
    countTraffic((store) => (reply ? store.recordHttpResponse(request, reply, false) : store.recordHttpError(request)))
    throw error
  }
}
