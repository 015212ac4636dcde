import { overlay } from '#/overlay/overlay'
import { DAY } from '#/utils/time'
import { tr, translation } from '#/utils/translate'
import { DateWheels, useDateWheels } from './date_wheels'
import { WheelSheet } from './wheel_sheet'

interface Props {
  initial: Date
  /** Called with the chosen birthday, or without one if the user cancels. */
  onClose: (birthday?: Date) => void
}

/** Lets the user choose a birthday, from 120 years ago until yesterday. */
export const pickBirthday = (initial: Date) =>
  overlay.show<Date>((close) => <VomoDatePicker initial={initial} onClose={close} />, { alignment: 'bottom' })

function VomoDatePicker({ initial, onClose }: Props) {
  const wheels = useDateWheels(initial, () => ({
    earliest: new Date(Date.now() - 43_830 * DAY),
    latest: new Date(Date.now() - DAY),
  }))
  return (
    <WheelSheet title={tr('Birthday')} isDark onCancel={() => onClose()} onConfirm={() => onClose(wheels.date)}>
      <DateWheels wheels={wheels} language={`${translation.state.language}-u-nu-latn`} />
    </WheelSheet>
  )
}
