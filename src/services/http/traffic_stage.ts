import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { HttpError, type HttpReply, type Stage } from './http_client'
import { ReplyCode } from './reply_code'

const isSuccess = ({ body }: HttpReply) => (body as { code?: unknown } | null)?.code === ReplyCode.success

/** Counts what goes over the network. */
export const trafficStage: Stage = async (request, next) => {
  trafficStatsStore.recordHttpRequest(request)
  try {
    const reply = await next(request)
    trafficStatsStore.recordHttpResponse(request, reply, isSuccess(reply))
    return reply
  } catch (error) {
    const reply = error instanceof HttpError ? error.reply : undefined
    if (reply) trafficStatsStore.recordHttpResponse(request, reply, false)
    else trafficStatsStore.recordHttpError(request)
    throw error
  }
}
