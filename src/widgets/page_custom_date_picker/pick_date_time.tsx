import { overlay } from '#/overlay/overlay'
import { MINUTE } from '#/utils/time'
import { translation } from '#/utils/translate'
import { DateWheels, TimeWheels, useDateWheels } from './date_wheels'
import { WheelSheet } from './wheel_sheet'

const QUARTER = 15 * MINUTE
const YEARS = 2

/**
 * Lets the user choose a day and then a time, in steps of 15 minutes, from `earliest` until two years later. Resolves
 * with undefined if the user cancels one of the two steps.
 */
export async function pickDateTime(title: string, initial: Date, earliest: Date): Promise<Date | undefined> {
  const start = new Date(Math.ceil(+earliest / QUARTER) * QUARTER)
  const end = new Date(start.getFullYear() + YEARS, start.getMonth(), start.getDate())
  const step = (initial: Date, part: 'day' | 'time') =>
    overlay.show<Date>((close) => <Step {...{ title, initial, start, end, part }} onClose={close} />, {
      alignment: 'bottom',
      clickMaskDismiss: false,
    })
  const day = await step(new Date(Math.max(+start, Math.ceil(+initial / QUARTER) * QUARTER)), 'day')
  return day && step(day, 'time')
}

interface Props {
  title: string
  initial: Date
  start: Date
  end: Date
  part: 'day' | 'time'
  onClose: (chosen?: Date) => void
}

function Step({ title, initial, start, end, part, onClose }: Props) {
  const wheels = useDateWheels(initial, () => ({ earliest: start, latest: end }))
  return (
    <WheelSheet title={title} onCancel={() => onClose()} onConfirm={() => onClose(wheels.date)}>
      {part === 'day' ? (
        <DateWheels wheels={wheels} language={translation.state.language} />
      ) : (
        <TimeWheels wheels={wheels} />
      )}
    </WheelSheet>
  )
}
