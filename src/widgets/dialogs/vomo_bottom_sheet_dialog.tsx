import type { ReactNode } from 'react'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'

/** Dark sheet with a title. */
export const VomoBottomSheetDialog = {
  /** `height` is a class for the height of the content, such as `h-240`. */
  show: <T = void>(
    child: ReactNode | ((close: Close<T>) => ReactNode),
    title: string,
    height: string,
    { useAnimation = true } = {},
  ): OpenDialog<T> =>
    overlay.show<T>(
      (close) => (
        <div className="flex max-h-full w-full flex-col rounded-t-w-24 bg-panel pb-[calc(12*var(--w)+env(safe-area-inset-bottom))] text-white">
          <h2 className="mx-auto flex h-44 max-w-160 shrink-0 items-center font-semibold sp-14">
            <span className="truncate">{title}</span>
          </h2>
          <div className={`overflow-y-auto ${height}`}>{typeof child === 'function' ? child(close) : child}</div>
        </div>
      ),
      { tag: title, keepSingle: true, alignment: 'bottom', animation: useAnimation ? undefined : 'none' },
    ),
}
