import { envProvider } from '../../config/env'
import { commonHeadersStage } from './common_headers_stage'
import { envelopeStage } from './envelope_stage'
import { type HttpReply, type HttpRequest, type Send, through, transport } from './http_client'
import { retryStage } from './retry_stage'
import { signingStage } from './signing_stage'

/** Made at the first request, when all stages have loaded. */
let send: Send | undefined

type Given = Pick<HttpRequest, 'method' | 'path' | 'sending'> & {
  query?: object | null
  body?: object | null
  isOfPage?: boolean
}

/** Sends one request to the REST API. What is null in its query stays away. */
export function request({ query, body = null, isOfPage = false, ...rest }: Given): Promise<HttpReply> {
  send ??= through([retryStage, envelopeStage, signingStage, commonHeadersStage], transport)
  const given = Object.entries(query ?? {}).filter(([, value]) => value !== null && value !== undefined)
  const { apiBaseUrl: baseUrl } = envProvider().state
  return send({ ...rest, baseUrl, query: Object.fromEntries(given), body, headers: {}, isOfPage })
}
