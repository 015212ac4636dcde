import { int, list, opt, record, text } from '#/model/record'
import { UnknownOutcomeError } from '#/services/http/http_client'
import { authenticationUIDProvider, loginSignal } from '#/services/state_manager/authentication_state'
import { AsyncStateObject } from '#/state/state_object'
import { serverNow } from '#/utils/server_clock'
import { SpUtil } from '#/utils/sp_util'
import { Before } from './booking'

/** A payment that is running, or whose outcome is unknown. */
export class OpenPayment extends record('OpenPayment', {
  what: text,
  /** The payment counts as open until this server time, in milliseconds since 1970. */
  until: int,
  before: opt(Before),
}) {}

/** True while the browser is leaving the page. The user may have no time to read an outcome that is shown now. */
let isLeaving = false
for (const type of ['beforeunload', 'pageshow'])
  addEventListener(type, () => {
    isLeaving = type === 'beforeunload'
  })

/**
 * Payments that the server may still be carrying out. They are stored as well: a user who reloads the page because a
 * payment hangs must not make the same one again by mistake.
 */
export class OpenPayments extends AsyncStateObject<readonly OpenPayment[]> {
  async build(): Promise<readonly OpenPayment[]> {
    return (await SpUtil.getRecord(this.#name, list(OpenPayment))) ?? []
  }

  /** Returns the payment with an equal `what`, if it is still open. */
  async find(what: unknown): Promise<OpenPayment | undefined> {
    const payments = await this.future
    return payments.find((payment) => payment.what === JSON.stringify(what) && payment.until > serverNow())
  }

  /**
   * Runs `pay`. The payment counts as open until that ends, but at most for `time` milliseconds. `what` identifies the
   * payment, and `before` is stored with it.
   */
  async make<T>(what: unknown, time: number, pay: () => Promise<T>, before: Before | null = null): Promise<T> {
    const login = loginSignal()
    const payment = new OpenPayment({ what: JSON.stringify(what), until: serverNow() + time, before })
    await this.future
    this.#store([...this.value!.filter(({ until }) => until > serverNow()), payment])
    let hasOutcome = true
    try {
      return await pay()
    } catch (error) {
      hasOutcome = !(error instanceof UnknownOutcomeError)
      throw error
    } finally {
      if (!login.aborted) this.close(payment, hasOutcome)
    }
  }

  /**
   * Lets the user make the same payment again. If its outcome is unknown, it stays in the storage, and counts as open
   * again after a restart: the request may have failed only because the user is reloading the page.
   */
  close(payment: OpenPayment, hasOutcome = true): void {
    const others = this.value!.filter((other) => other !== payment)
    if (hasOutcome && !isLeaving) this.#store(others)
    else this.value = others
  }

  #store(payments: readonly OpenPayment[]) {
    this.value = payments
    void SpUtil.setRecord(this.#name, payments)
  }

  get #name() {
    return `open_payments_${authenticationUIDProvider().value}`
  }
}
export const openPaymentsProvider = OpenPayments.provider('openPaymentsProvider', { keepAlive: true })
