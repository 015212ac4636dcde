import { ChoiceSheet } from './choice_sheet'

const look = {
  sheet: 'rounded-t-w-16 bg-panel pt-13 text-white',
  items: 'divide-none',
  row: 'h-56 active:bg-white/5',
  band: 'bg-white/10',
  cancel: 'mb-23 text-white/60',
}

interface Props {
  items: readonly string[]
  /** Called with the index of the chosen item, or with -1 if the user taps "Cancel" or pulls the sheet down. */
  onTap: (index: number) => void
}

/** Dark sheet with a list of choices. It doesn't close by itself: `onTap` has to do that. */
export const VomoActionPopup = (props: Props) => <ChoiceSheet {...props} head={null} look={look} />
