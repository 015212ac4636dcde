import { envProvider } from '../../config/env'
import { commonHeadersStage } from './common_headers_stage'
import { envelopeStage } from './envelope_stage'
import { hostFallbackStage } from './host_fallback_stage'
import { type HttpReply, type HttpRequest, type Send, through, transport } from './http_client'
import { loadingStage } from './loading_stage'
import { logStage } from './log_stage'
import { offlineStage } from './offline_stage'
import { retryStage } from './retry_stage'
import { signingStage } from './signing_stage'
import { trafficStage } from './traffic_stage'

/** What every request passes, and its reply on the way back. */
const stages = () => [
  loadingStage,
  retryStage,
  logStage,
  envelopeStage,
  offlineStage,
  signingStage,
  commonHeadersStage,
  hostFallbackStage,
  trafficStage,
]
/** Made at the first request, when all stages have loaded. */
let send: Send | undefined

type Given = Pick<HttpRequest, 'method' | 'path' | 'sending'> & {
  query?: object | null
  body?: object | null
  isOfPage?: boolean
}

/** Sends one request to the REST API. What is null in its query stays away. */
export function request({ query, body = null, isOfPage = false, ...rest }: Given): Promise<HttpReply> {
  send ??= through(stages(), transport)
  const given = Object.entries(query ?? {}).filter(([, value]) => value !== null && value !== undefined)
  const { apiBaseUrl: baseUrl } = envProvider().state
  return send({ ...rest, baseUrl, query: Object.fromEntries(given), body, headers: {}, isRetry: false, isOfPage })
}
