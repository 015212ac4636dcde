import type { ReactNode } from 'react'
import { type OpenDialog, overlay } from '#/overlay/overlay'

interface Options {
  /** Name for screen readers. */
  label: string
  alignment?: 'top' | 'top-start'
}

/** Opens a small menu above a button. Resolves with the chosen value, or with undefined if the user closes the menu. */
export const chooseAbove = <T,>(
  button: Element | null,
  choices: readonly (readonly [value: T, title: ReactNode])[],
  { label, alignment = 'top-start' }: Options,
): OpenDialog<T> =>
  overlay.show<T>(
    (close) => (
      <ul className="my-8 max-h-[60cqh] min-w-120 overflow-y-auto rounded-w-12 border border-white/10 bg-panel text-white shadow-xl sp-14">
        {choices.map(([value, title], i) => (
          <li key={i}>
            <button
              className="flex h-40 w-full items-center justify-center px-16 active:bg-white/10"
              onClick={() => close(value)}
            >
              {title}
            </button>
          </li>
        ))}
      </ul>
    ),
    { target: button, alignment, label },
  )
