import { useReducer } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'

/** A setting that developers can change while the application runs. */
export interface LiveValue {
  /** Texts before and after the value, such as its name and its unit. */
  title: readonly [before: string, after?: string]
  read: () => number | boolean
  write: (text: string, close: Close<void>) => void
}

/** Reads a whole number. Any other text gives 0. */
export const wholeNumber = (text: string) => (/^\s*\d+\s*$/.test(text) ? Number(text) : 0)

/**
 * Shows a dialog in which developers change settings. Plain strings become headings. Each change applies while it is
 * typed, and is lost when the application closes.
 */
export const showLiveConfig = (values: readonly (LiveValue | string)[]) =>
  overlay.show((close) => (
    <div dir="ltr" className="max-h-9/10 w-365 overflow-y-auto rounded-w-16 bg-white p-16 text-black sp-14">
      {values.map((value, i) =>
        typeof value === 'string' ? <p key={i}>{value}</p> : <Row key={i} value={value} close={close} />,
      )}
      <button className="h-44 w-full font-semibold" onClick={() => close()}>
        {tr('Confirm')}
      </button>
    </div>
  ))

function Row({ value: { title, read, write }, close }: { value: LiveValue; close: Close<void> }) {
  const [, redraw] = useReducer((changes: number) => changes + 1, 0)
  const value = read()
  return (
    <label className="flex items-center gap-8 py-6">
      <span className="grow">
        {title[0]}
        {`${value}`}
        {title[1]}
      </span>
      {typeof value === 'boolean' && <b className="shrink-0">当前值：{Number(value)}</b>}
      <input
        inputMode="numeric"
        maxLength={12}
        className="w-80 shrink-0 rounded-w-8 border border-black/30 p-8"
        onChange={({ target }) => {
          write(target.value, close)
          redraw()
        }}
      />
    </label>
  )
}
