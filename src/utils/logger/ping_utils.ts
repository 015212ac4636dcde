import { envProvider } from '#/config/env'
import { Logger } from './logger'

const record = async (line: string, host: string) => {
  const start = performance.now()
  const answer = await fetch(`https://${host}`, {
    method: 'HEAD',
    mode: 'no-cors',
    cache: 'no-store',
    signal: AbortSignal.timeout(10_000),
  }).then(
    () => `${Math.round(performance.now() - start)} ms`,
    (error) => `${error}`,
  )
  Logger.network('ping_result', `${line}: ${answer}`)
}

/** Leaves in the log which hosts can be reached, when a connection has failed. */
export const VomoPingUtils = {
  async ping(tag: string): Promise<void> {
    if (!Logger.isEnabled) return
    await record(`1 ping googleResult_${tag}`, 'example.com')
    await record(`2 ping vomoResult_${tag}`, new URL(envProvider().state.webRootUrl).host)
  },

  async pingWithHost(host: string): Promise<void> {
    if (Logger.isEnabled) await record(`5 ping hostResult_${host}`, host)
  },
}
