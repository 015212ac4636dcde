import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { AsyncStateObject } from '#/state/state_object'
import { SpUtil } from '#/utils/sp_util'

type Effect = 'all_effect' | 'car_effect' | 'gift_big_effect' | 'gift_effect' | 'sound_effect' | 'screen_top_effect'

/** Whether the user wants to see a kind of effect. Each user of the phone has switches of their own. */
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

/** Vehicles of those who enter a room. */
export const carEffectEnabledControllerProvider = () => effectEnabledProvider('car_effect')
/** Films over the whole screen, and gifts that fly to the seats. */
export const giftBigEffectEnabledControllerProvider = () => effectEnabledProvider('gift_big_effect')
/** Small gifts to everybody. */
export const giftEffectEnabledControllerProvider = () => effectEnabledProvider('gift_effect')
/** Waves around who speaks. */
export const soundEffectEnabledControllerProvider = () => effectEnabledProvider('sound_effect')
/** Banners at the top of the screen. */
export const screenTopEffectEnabledControllerProvider = () => effectEnabledProvider('screen_top_effect')

/** Sets all the others, too. */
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
