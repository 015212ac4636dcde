import { StateObject } from '#/state/state_object'

/** How many purchases have been delivered while web pages listen. */
export class PaymentState extends StateObject<number> {
  build(): number {
    return 0
  }
}
export const paymentStateProvider = PaymentState.provider('paymentStateProvider')
