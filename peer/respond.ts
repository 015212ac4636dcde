import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import { now, onReset, Refusal } from './peer'

export interface ReceivedRequest {
  method: string
  path: string
  query: string
  headers: Record<string, unknown>
  body: string
  at: number
  /** True if the user has paid something with this request. */
  isPayment?: boolean
}
export interface Answer {
  code: number
  message: string
  data: unknown
  status?: number
}
/** A scripted result for one request. If it has a part of the response, the endpoint itself doesn't run. */
export interface Step extends Partial<Answer> {
  delay?: number
  /**
   * With 'connection', only the first copy of the response gets lost: a browser then sends the request again by itself.
   */
  lose?: 'request' | 'reply' | 'connection'
}

export const receivedRequests: ReceivedRequest[] = []
/** The request whose endpoint is running. */
let running: ReceivedRequest | undefined
/** Endpoints call this when the user pays. */
export const markPayment = () => {
  if (running) running.isPayment = true
}
const steps: { path: string; part: string; step: Step }[] = []
const MOST_KNOWN = 1000
/**
 * Responses by the signature of the request. Requests with the same signature are one: it runs once, and has one
 * response.
 */
const responses = new Map<string, Promise<Answer | undefined>>()
let resets = 0
onReset(() => {
  resets++
  receivedRequests.length = steps.length = 0
  responses.clear()
})

/**
 * Scripts the next requests to a path. A text after the path limits this to requests that contain it:
 * `script('/api/vip/buy "gradeId":3', { code: 10003 })`.
 */
export function script(where: string, step: Step, times = 1): void {
  const [path = '', part = ''] = where.split(' ')
  for (let i = 0; i < times; i++) steps.push({ path, part, step })
}

/** Returns the response to a request, or undefined if one of the two is scripted to get lost. */
export async function respond(request: Omit<ReceivedRequest, 'at'>, work: () => unknown): Promise<Answer | undefined> {
  const { v, b, 'pub-uid': uid } = request.headers
  const signature = b ? `${uid} ${request.path} ${v} ${b}` : randomUUID()
  const first = responses.get(signature)
  if (first) return first
  const keep = (answer: Promise<Answer | undefined>) => responses.set(signature, answer)
  const answer = answerTo(request, work, keep)
  keep(answer)
  for (const old of responses.keys()) if (responses.size > MOST_KNOWN) responses.delete(old)
  return answer
}

async function answerTo(
  request: Omit<ReceivedRequest, 'at'>,
  work: () => unknown,
  keep: (answer: Promise<Answer>) => void,
): Promise<Answer | undefined> {
  const received: ReceivedRequest = { ...request, at: now() }
  receivedRequests.push(received)
  const next = steps.findIndex(
    ({ path, part }) => path === request.path && (request.query + request.body).includes(part),
  )
  const { delay, lose, ...scripted }: Step = next < 0 ? {} : steps.splice(next, 1)[0]!.step
  const before = resets
  if (delay) await sleep(delay)
  if (lose === 'request' || resets !== before) return undefined // requests from before a reset get no response
  running = received
  const given = Object.keys(scripted).length ? scripted : outcome(work)
  running = undefined
  const answer = { code: 200, message: '', data: null, ...(await given) }
  if (lose === 'connection') keep(Promise.resolve(answer))
  return lose ? undefined : answer
}
async function outcome(work: () => unknown): Promise<Partial<Answer>> {
  try {
    return { data: (await work()) ?? null }
  } catch (error) {
    const { code, message } = error instanceof Refusal ? error : { code: 500, message: `${error}` }
    if (code >= 600) return { code, message }
    console.error('peer:', error instanceof Refusal ? message : error)
    return { code, message, status: code }
  }
}
