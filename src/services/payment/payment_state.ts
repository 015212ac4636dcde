import { StateObject } from '#/state/state_object'

/**
 * Number of coin purchases since a web page was opened. The page gets each change, so that it can update the balance.
 */
export class PaymentState extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const paymentStateProvider = PaymentState.provider('paymentStateProvider')
