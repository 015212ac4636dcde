import { Logger } from '#/utils/logger/logger'
import { type HttpError, plainPath, type Stage } from './http_client'

/** Logs each failed request and its duration. Headers and bodies are left out, because they contain secrets. */
export const logStage: Stage = async (request, next) => {
  const start = Date.now()
  try {
    return await next(request)
  } catch (error) {
    const place = request.baseUrl + plainPath(request)
    const { message, code, cause } = error as HttpError
    Logger.network('response_error', `${place} code=${code ?? ''} message=${message}`, cause ?? error)
    Logger.performance('api_cost', `${place} duration=${Date.now() - start}ms`)
    throw error
  }
}
