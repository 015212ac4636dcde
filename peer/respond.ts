import { setTimeout as sleep } from 'node:timers/promises'
import { now, onReset, Refusal } from './peer'

export interface Asked {
  method: string
  path: string
  query: string
  headers: object
  body: string
  at: number
}
export interface Answer {
  code: number
  message: string
  data: unknown
  status?: number
}
/** What happens to one request. Any part of an answer stands in for the endpoint, which then doesn't run. */
export interface Step extends Partial<Answer> {
  delay?: number
  lose?: 'request' | 'reply'
}

export const asked: Asked[] = []
const steps: { path: string; part: string; step: Step }[] = []
onReset(() => {
  asked.length = steps.length = 0
})

/** Scripts the next requests of a path, or only those that hold a text: `script('/api/vip/buy "gradeId":3', { code: 10003 })`. */
export function script(where: string, step: Step, times = 1): void {
  const [path = '', part = ''] = where.split(' ')
  for (let i = 0; i < times; i++) steps.push({ path, part, step })
}

/** The answer to a request, or nothing when one of the two gets lost. */
export async function respond(request: Omit<Asked, 'at'>, work: () => unknown): Promise<Answer | undefined> {
  asked.push({ ...request, at: now() })
  const next = steps.findIndex(
    ({ path, part }) => path === request.path && (request.query + request.body).includes(part),
  )
  const { delay, lose, ...scripted }: Step = next < 0 ? {} : steps.splice(next, 1)[0]!.step
  if (delay) await sleep(delay)
  if (lose === 'request') return undefined
  const answer = Object.keys(scripted).length ? scripted : await outcome(work)
  return lose ? undefined : { code: 200, message: '', data: null, ...answer }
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
