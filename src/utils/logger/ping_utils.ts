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

/** Logs which hosts can be reached, to find out why a connection has failed. Does nothing while logging is off. */
export const VomoPingUtils = {
  async ping(tag: string): Promise<void> {
    if (!Logger.isEnabled) return
    const { webRootUrl, pingHosts } = envProvider().state
    const [anyHost, abroad, console] = pingHosts
    if (anyHost) await record(`1 ping googleResult_${tag}`, anyHost)
    await record(`2 ping vomoResult_${tag}`, new URL(webRootUrl).host)
    if (abroad) await record(`3 ping abroadResult_${tag}`, abroad)
    if (console) await record(`4 ping chinaResult_${tag}`, console)
  },

  async pingWithHost(host: string): Promise<void> {
    if (Logger.isEnabled) await record(`5 ping hostResult_${host}`, host)
  },
}
