import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Props {
  onDigit: (digit: string) => void
  onDelete: () => void
  onTransfer: () => void
}

const key = 'h-48 rounded-w-12 bg-white font-semibold text-black active:bg-white/60 sp-20'

/** Keypad to enter an amount. Taps on it don't take the focus from the input field. */
export const TransferKeypad = ({ onDigit, onDelete, onTransfer }: Props) => (
  <div
    dir="ltr"
    role="toolbar"
    className="grid shrink-0 grid-cols-4 gap-8 rounded-t-w-16 bg-[#dfe3ea] px-12 pt-12 pb-[calc(12*var(--w)+env(safe-area-inset-bottom))]"
    onMouseDown={(event) => event.preventDefault()}
  >
    {['1', '2', '3', '4', '5', '6', '7', '8', '9', '0'].map((digit) => (
      <button key={digit} className={`${key} ${digit === '0' ? 'col-span-3' : ''}`} onClick={() => onDigit(digit)}>
        {digit}
      </button>
    ))}
    <span className={`col-start-4 row-start-1 grid place-items-center ${key}`}>
      <VomoIconButton
        icon="assets/images/ic_fill_clear02.webp"
        label={tr('Delete')}
        className="size-24"
        onClick={onDelete}
      />
    </span>
    <button
      className="col-start-4 row-span-3 row-start-2 rounded-w-12 bg-golden px-4 font-semibold text-on-gold sp-14"
      onClick={onTransfer}
    >
      {tr('Transfer')}
    </button>
  </div>
)
