/*
 * Offers the duration of a PK as a row of chips: three common values, and a last chip that opens a
 * sheet with longer ones. The current value belongs to the caller. Every choice goes out through
 * the callback, and the highlight moves only when the new value comes back as a prop.
 */
import type { ReactNode } from 'react'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'

interface Props {
  /** Duration of the PK in minutes. */
  time: number
  onChangedTime: (time: number) => void
}
const options = [3, 5, 10]
/**
 * Must not contain 0, which `showMore` would treat as no choice.
 */
const moreOptions = [20, 30, 40, 50, 60]

/** Lets the user choose how long the PK lasts. */
export function VomoPkTimeWidget({ time, onChangedTime }: Props) {
  // With 30 minutes, the last chip is highlighted and reads 30 instead of "More". A time in
  // neither list would highlight no chip.
  const isMore = moreOptions.includes(time)
  const showMore = async () => {
    // The sheet gets `close` as its selection callback, so one tap both dismisses it and resolves
    // this promise with the minutes.
    const chosen = await overlay.show<number>((close) => <PkTimeMoreWidget time={time} onSelected={close} />, {
      alignment: 'bottom',
      clickMaskDismiss: false,
    })
    // If the sheet ends without a value, the earlier time is kept.
    if (chosen) onChangedTime(chosen)
  }
  return (
    <section>
      <h3 className="mb-12 font-semibold sp-14">{tr('Choose time')}</h3>
      <div className="flex justify-between">
        {options.map((minutes) => (
          <Chip key={minutes} isChosen={minutes === time} onTap={() => onChangedTime(minutes)}>
            {tr('{} min', minutes)}
          </Chip>
        ))}
        <Chip isChosen={isMore} onTap={showMore}>
          {isMore ? (
            tr('{} min', time)
          ) : (
            <>
              <AssetGenImage src="assets/images/pk_time_menu_more.webp" matchTextDirection className="size-12" />
              {tr('More')}
            </>
          )}
        </Chip>
      </div>
    </section>
  )
}

const PkTimeMoreWidget = ({ time, onSelected }: { time: number; onSelected: (time: number) => void }) => (
  <div className="flex w-full flex-col items-center rounded-t-w-24 bg-white px-16 pb-[calc(24*var(--w)+env(safe-area-inset-bottom))] text-black">
    <VomoDialogIcon />
    <h2 className="my-16 font-semibold sp-16">{tr('Choose time')}</h2>
    <div className="flex flex-wrap justify-center gap-12">
      {moreOptions.map((minutes) => (
        <Chip key={minutes} isChosen={minutes === time} onTap={() => onSelected(minutes)}>
          {tr('{} min', minutes)}
        </Chip>
      ))}
    </div>
  </div>
)

/**
 * Keeps no state of its own. `aria-pressed` tells assistive technology what the colours show.
 */
const Chip = ({ isChosen, onTap, children }: { isChosen: boolean; onTap: () => void; children: ReactNode }) => (
  <button
    aria-pressed={isChosen}
    className={`reach flex h-32 min-w-72 items-center justify-center gap-4 rounded-full border px-8 whitespace-nowrap sp-12 ${isChosen ? 'border-white/40 bg-linear-to-r from-[#e8388f] to-[#3f7bf0] font-semibold text-white' : 'border-white/15 bg-[#2f1c55] text-white/80'}`}
    onClick={onTap}
  >
    {children}
  </button>
)
