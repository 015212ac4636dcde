import { overlay } from '#/overlay/overlay'
import { clamp } from '#/utils/numbers'
import { serverNow } from '#/utils/server_clock'
import { HOUR, MINUTE } from '#/utils/time'
import { tr } from '#/utils/translate'
import { DateWheels, TimeWheels, useDateWheels } from './date_wheels'
import { WheelSheet } from './wheel_sheet'

interface Props {
  initial: Date
  onClose: (chosen?: Date) => void
}

const QUARTER = 15 * MINUTE
/** Longest time from now until the start of a party, in milliseconds: three days. */
const HORIZON = 72 * HOUR

/**
 * Lets the user choose when a party starts: first the day, then the time. Resolves with undefined if the user cancels
 * one of the two steps.
 */
export async function pickPartyDate(initial: Date): Promise<Date | undefined> {
  const day = await overlay.show<Date>((close) => <VomoPartyDatePicker initial={initial} onClose={close} />, {
    alignment: 'bottom',
  })
  return (
    day &&
    overlay.show<Date>((close) => <VomoPartyDateHSPicker initial={day} onClose={close} />, { alignment: 'bottom' })
  )
}

function VomoPartyDatePicker({ initial, onClose }: Props) {
  const wheels = useDateWheels(initial, () => ({
    earliest: new Date(serverNow()),
    latest: new Date(serverNow() + HORIZON),
  }))
  return (
    <WheelSheet title={tr('Time')} onCancel={() => onClose()} onConfirm={() => onClose(wheels.date)}>
      <DateWheels wheels={wheels} language="en" />
    </WheelSheet>
  )
}

/**
 * Second step: the time, in steps of 15 minutes and at least one hour from now. If it is too late for that on the
 * chosen day, the next day is used.
 */
function VomoPartyDateHSPicker({ initial, onClose }: Props) {
  const [earliest, latest] = [Math.ceil((serverNow() + HOUR) / QUARTER), Math.floor((serverNow() + HORIZON) / QUARTER)]
  const wished = Math.ceil(Math.floor(initial.getTime() / MINUTE) / 15) // ignores seconds, so that 16:15:30 stays 16:15
  const start = clamp(wished, earliest, latest)
  const wheels = useDateWheels(new Date(start * QUARTER), () => ({
    earliest: new Date(earliest * QUARTER),
    latest: new Date(latest * QUARTER),
  }))
  return (
    <WheelSheet title={tr('Time')} onCancel={() => onClose()} onConfirm={() => onClose(wheels.date)}>
      <TimeWheels wheels={wheels} />
    </WheelSheet>
  )
}
