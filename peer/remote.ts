import type { control } from './control'

type Control = typeof control
type Remote = {
  [Name in keyof Control]: (...args: Parameters<Control[Name]>) => Promise<Awaited<ReturnType<Control[Name]>>>
}
/** The control functions of a peer that runs elsewhere. */
export const remotePeer = (origin: string): Remote =>
  new Proxy({} as Remote, {
    get:
      (_, name) =>
      async (...args: unknown[]) => {
        const reply = await fetch(`${origin}/control/${String(name)}`, { method: 'POST', body: JSON.stringify(args) })
        return reply.ok ? reply.json() : Promise.reject(new Error(await reply.text()))
      },
  })
