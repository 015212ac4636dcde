import { useReducer } from 'react'
import { type Close, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'

/** A value that a developer may change while the application runs. */
export interface LiveValue {
  /** What stands before the value, and after it. */
  title: readonly [before: string, after?: string]
  read: () => number | boolean
  write: (text: string, close: Close<void>) => void
}

/** What isn't a whole number counts as 0. */
export const wholeNumber = (text: string) => (/^\s*\d+\s*$/.test(text) ? Number(text) : 0)

/** Has developers try other values, with headings among them. What is typed counts at once, and until the application ends. */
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
