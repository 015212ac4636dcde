import { int, opt, or, real, record } from '#/model/record'
import { UserApi } from '#/services/api/user_api'
import { StateObject } from '#/state/state_object'
import { serverNow } from '#/utils/server_clock'

export const HOST = 2
export const BD = 3
const BD_AGENT = 5

export const Status = { waits: 0, accepted: 1, rejected: 2, expired: 3 } as const
export type Answer = typeof Status.accepted | typeof Status.rejected

/** An invitation to become an agent, a host or a BD (business developer). */
export class Invitation extends record('Invitation', {
  id: opt(int),
  /** Origin of the invitation. It decides which endpoint receives the user's reply. */
  channel: or(int, 1),
  type: opt(int),
  /** The user who has sent the invitation. */
  uid: opt(int),
  /** Time at which the invitation expires, in milliseconds since 1970. Null if it never expires. */
  expirationTime: opt(real),
}) {
  /** The type to send with the user's reply. A missing type means a host. */
  get serverType(): number {
    return this.type ?? HOST
  }
}

/**
 * The status of an invitation, one of `Status`. Until the server responds, it is `expired` after the expiration time,
 * otherwise `waits`.
 */
export class InvitationStatus extends StateObject<number> {
  #isAnswered = false

  constructor(readonly invitation: Invitation) {
    super()
  }

  build(): number {
    const { id, expirationTime } = this.invitation
    if (id !== null) this.keepAliveDuring(this.#ask(id)).catch(() => {})
    return expirationTime !== null && expirationTime < serverNow() ? Status.expired : Status.waits
  }

  /** Accepts or rejects the invitation. Returns true if the server has saved that. */
  async answer(answer: Answer): Promise<boolean> {
    const isTaken = await this.#send(answer)
    if (isTaken) {
      this.#isAnswered = true
      this.state = answer
    }
    return isTaken
  }

  async #ask(id: number) {
    const reply = await UserApi.agentGetDetailList([id])
    const status = (reply as [{ inviteStatus?: unknown }?] | null)?.[0]?.inviteStatus
    if (typeof status === 'number' && !this.#isAnswered) this.state = status
  }

  async #send(answer: Answer): Promise<boolean> {
    const { id, type, serverType, channel, uid } = this.invitation
    if (id === null) return false
    if (type === BD) return UserApi.bdChannelOperation(id, answer)
    if (channel === BD_AGENT) return UserApi.bdAgentOperation(id, answer)
    return uid !== null && UserApi.agentOperation(id, answer, serverType, channel, uid)
  }
}
export const invitationStatusProvider = InvitationStatus.provider('invitationStatusProvider')
