import { StateObject } from '#/state/state_object'

/** Counts finished purchases while a web page is open. The page is told about each, so it can update the balance. */
export class PaymentState extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const paymentStateProvider = PaymentState.provider('paymentStateProvider')
