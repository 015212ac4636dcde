import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { AsyncStateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'

type Effect = 'all_effect' | 'car_effect' | 'gift_big_effect' | 'gift_effect' | 'sound_effect' | 'screen_top_effect'

/** Whether the user wants to see a kind of effect. Stored separately for each user of the phone. */
export class EffectEnabledController extends AsyncStateObject<boolean> {
  constructor(readonly effect: Effect) {
    super()
  }

  async build(): Promise<boolean> {
    this.watch(authenticationUIDProvider())
    await authenticationUIDProvider().future
    return SpUtil.getBool(this.#key, true)
  }

  get isOn(): boolean {
    return this.value ?? true
  }

  async set(isOn: boolean): Promise<void> {
    this.value = isOn
    await SpUtil.setBool(this.#key, isOn)
  }

  get #key() {
    return `${this.effect}_${authenticationUIDProvider().value ?? 0}`
  }
}
const effectEnabledProvider = EffectEnabledController.provider('effectEnabledProvider', { keepAlive: true })

/** The switch for vehicles of users who enter a room. */
export const carEffectEnabledControllerProvider = () => effectEnabledProvider('car_effect')
/** The switch for animations that fill the screen, and for gifts that fly to the seats. */
export const giftBigEffectEnabledControllerProvider = () => effectEnabledProvider('gift_big_effect')
/** The switch for small gifts that are sent to everybody in the room. */
export const giftEffectEnabledControllerProvider = () => effectEnabledProvider('gift_effect')
/** The switch for waves around users who are speaking. */
export const soundEffectEnabledControllerProvider = () => effectEnabledProvider('sound_effect')
/** The switch for banners at the top of the screen. */
export const screenTopEffectEnabledControllerProvider = () => effectEnabledProvider('screen_top_effect')

/** The switch for all effects. Use `setAllEffectEnabled` to change it together with the others. */
export const allEffectEnabledControllerProvider = () => effectEnabledProvider('all_effect')
export function setAllEffectEnabled(isOn: boolean): void {
  for (const provider of [
    carEffectEnabledControllerProvider,
    giftEffectEnabledControllerProvider,
    giftBigEffectEnabledControllerProvider,
    soundEffectEnabledControllerProvider,
    screenTopEffectEnabledControllerProvider,
    allEffectEnabledControllerProvider,
  ])
    void provider().set(isOn)
}
