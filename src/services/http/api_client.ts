import { envProvider } from '#/config/env'
import { type ApiRequest, setApiClient } from '#/services/api/endpoint'
import { loginSignal } from '#/services/state_manager/authentication_state'
import { anySignal, delayIdleWork } from '#/utils/wait'
import { commonHeadersStage } from './common_headers_stage'
import { envelopeStage } from './envelope_stage'
import { hostFallbackStage } from './host_fallback_stage'
import { buildPipeline, type HttpReply, transport } from './http_client'
import { logStage } from './log_stage'
import { offlineStage } from './offline_stage'
import { retryStage } from './retry_stage'
import { signingStage } from './signing_stage'
import { trafficStage } from './traffic_stage'

/** Middleware of every request, the outermost first. */
const stages = [
  retryStage,
  logStage,
  envelopeStage,
  offlineStage,
  signingStage,
  commonHeadersStage,
  hostFallbackStage,
  trafficStage,
]
const send = buildPipeline(stages, transport)

/**
 * Sends a request to the REST API. Query parameters that are null or undefined are left out. The request is aborted
 * when the user signs in or out.
 */
export function request({
  query,
  body = null,
  isFromWebPage = false,
  signal,
  ...rest
}: ApiRequest): Promise<HttpReply> {
  const given = Object.entries(query ?? {}).filter(([, value]) => value !== null && value !== undefined)
  const { apiBaseUrl: baseUrl } = envProvider().state
  const login = loginSignal()
  const fresh = { headers: {}, isRetry: false, signal: signal ? anySignal(login, signal) : login }
  return delayIdleWork(send({ ...rest, ...fresh, baseUrl, query: Object.fromEntries(given), body, isFromWebPage }))
}
setApiClient(request)
