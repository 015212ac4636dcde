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

/** The switch for the animations of users who enter a room: their vehicles and personal banners. */
export const carEffectEnabledControllerProvider = () => effectEnabledProvider('car_effect')
/**
 * The switch for the full-screen animations of big gifts, and for the pictures of gifts that fly to the seats.
 * Animations of rockets and PK winners play all the same.
 */
export const giftBigEffectEnabledControllerProvider = () => effectEnabledProvider('gift_big_effect')
/** The switch for the large animation of small gifts that are sent to the whole room or to all seats. */
export const giftEffectEnabledControllerProvider = () => effectEnabledProvider('gift_effect')
/** The switch for the waves around the avatar of a user who is speaking. */
export const soundEffectEnabledControllerProvider = () => effectEnabledProvider('sound_effect')
/** The switch for banners at the top of the screen. */
export const screenTopEffectEnabledControllerProvider = () => effectEnabledProvider('screen_top_effect')

/**
 * The switch "All motion effects" in the settings. It has no effect by itself: `setAllEffectEnabled` sets all switches.
 */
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
