import '#/services/http/api_client'
import { UserApi } from '#/services/api/user_api'

const ask = () => UserApi.hasUser('966', '5550001')

/** Returns the arguments with which `ask` calls `fetch`. */
async function captureRequest(): Promise<Parameters<typeof fetch>> {
  const { fetch } = window
  return new Promise((resolve) => {
    window.fetch = (address, { signal: _, ...init } = {}) => {
      window.fetch = fetch
      resolve([address, init])
      return fetch(address, init)
    }
    void ask()
  })
}

const TURN = 20

/**
 * Returns the duration of our request and of a plain `fetch`, in milliseconds. The two take turns. Of all rounds, the
 * 10th percentile counts, since other programs hardly disturb it.
 */
export async function measure(): Promise<number[]> {
  const request = await captureRequest()
  const bare = async () => (await fetch(...request)).json()
  const times: number[][] = [[], []]
  for (let turn = 0; turn < 100; turn++)
    for (const [kind, call] of [ask, bare].entries()) {
      const start = performance.now()
      for (let i = 0; i < TURN; i++) await call()
      times[kind]!.push((performance.now() - start) / TURN)
    }
  return times.map((all) => all.sort((a, b) => a - b)[all.length / 10]!)
}
