import {
  allEffectEnabledControllerProvider,
  carEffectEnabledControllerProvider,
  type EffectEnabledController,
  giftBigEffectEnabledControllerProvider,
  giftEffectEnabledControllerProvider,
  screenTopEffectEnabledControllerProvider,
  setAllEffectEnabled,
  soundEffectEnabledControllerProvider,
} from '#/services/room_manager/gift/effect_switches'
import { useWatch } from '#/state/use_state_object'
import { type Text, tr } from '#/utils/translate'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'

interface Row {
  title: Text
  /** The description that is shown while the effect is switched on. */
  on: Text
  /** The description that is shown while the effect is switched off. */
  off: Text
  of: () => EffectEnabledController
  set?: (isOn: boolean) => void
}

const rows: readonly Row[] = [
  {
    title: 'All motion effects',
    on: 'All the animation effects are currently visible. If your phone has a low configuration, causing lag and overheating, it is recommended that you turn off the following animations.',
    off: 'None of the following animations can be viewed. You can check it after restarting.',
    of: allEffectEnabledControllerProvider,
    set: setAllEffectEnabled,
  },
  {
    title: 'Vehicle motion effects',
    on: 'Currently, you can view the dynamic effects of your vehicle.',
    off: "Currently, the vehicle's motion effects cannot be viewed.",
    of: carEffectEnabledControllerProvider,
  },
  {
    title: 'Big Gift animation effect',
    on: 'Currently, you can view the dynamic effect of the big gift.',
    off: 'The big gift animation effect cannot be viewed at present.',
    of: giftBigEffectEnabledControllerProvider,
  },
  {
    title: 'Gift animation effect',
    on: 'Currently, you can view the animation effect of the small gift.',
    off: 'The animation effect of the small gift cannot be viewed at present.',
    of: giftEffectEnabledControllerProvider,
  },
  {
    title: 'Sound ripple motion effects',
    on: 'Currently, you can view the sound ripple effect of the microphone position.',
    off: 'The sound ripple effect of the microphone position cannot be viewed at present.',
    of: soundEffectEnabledControllerProvider,
  },
  {
    title: 'Floating screen dynamic effects',
    on: 'The current floating screen animation effect can be viewed.',
    off: 'Currently, the floating screen animation effect cannot be viewed.',
    of: screenTopEffectEnabledControllerProvider,
  },
]

/** Dialog in which the user can switch off the effects in rooms, since they can slow down a weak phone. */
export const GiftBarrageSettingWidget = {
  show: () =>
    VomoBottomFloatDialog.show(
      <ul className="px-16">
        {rows.map((row) => (
          <Item key={row.title} {...row} />
        ))}
      </ul>,
      'h-616',
      { title: tr('Motion effect Settings'), tag: 'GiftBarrageSetting', showMore: false },
    ),
}

function Item({ title, on, off, of, set = (isOn) => void of().set(isOn) }: Row) {
  const isOn = useWatch(of()).value ?? true
  return (
    <li className="flex items-center gap-10 py-10">
      <div className="grow">
        <h3 className="sp-16">{tr(title)}</h3>
        <p className="text-white/60 sp-12">{tr(isOn ? on : off)}</p>
      </div>
      <VomoCustomSwitch
        label={tr(title)}
        value={isOn}
        onChanged={set}
        className="bg-white/30 text-black aria-checked:bg-main-primary"
      />
    </li>
  )
}
