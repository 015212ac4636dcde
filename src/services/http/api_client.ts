import { envProvider } from '../../config/env'
import { commonHeadersStage } from './common_headers_stage'
import { envelopeStage } from './envelope_stage'
import { type HttpReply, type HttpRequest, through, transport } from './http_client'
import { signingStage } from './signing_stage'

const send = through([envelopeStage, signingStage, commonHeadersStage], transport)

/** Sends one request to the REST API. A GET carries its parameters in the address, a POST in its body. */
export function request(method: HttpRequest['method'], path: string, parameters: object | null): Promise<HttpReply> {
  const given = Object.entries(parameters ?? {}).filter(([, value]) => value !== null && value !== undefined)
  return send({
    method,
    path,
    baseUrl: envProvider().state.apiBaseUrl,
    query: method === 'GET' ? Object.fromEntries(given) : {},
    body: method === 'GET' ? null : (parameters as HttpRequest['body']),
    headers: {},
  })
}
