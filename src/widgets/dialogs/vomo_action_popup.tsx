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
  /** Gets the index of the chosen item, or -1 for "Cancel". */
  onTap: (index: number) => void
}

/** A dark list of texts. It closes nothing by itself. */
export const VomoActionPopup = (props: Props) => <ChoiceSheet {...props} head={null} look={look} />
