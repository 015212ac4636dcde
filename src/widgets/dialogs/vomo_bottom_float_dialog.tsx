import type { ReactNode } from 'react'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoDialogIcon } from './vomo_dialog_icon'

interface Options {
  title?: ReactNode
  tag?: string
  /** Pass false if the content scrolls by itself. Default true. */
  scroll?: boolean
  showTitleBar?: boolean
  showBack?: boolean
  showMore?: boolean
}

/** Tall, dark sheet with an optional title bar. */
export const VomoBottomFloatDialog = {
  /** `height` is a class for the height of the whole sheet, such as `h-660` or `h-[80cqh]`. */
  show: <T = void>(
    child: ReactNode | ((close: Close<T>) => ReactNode),
    height: string,
    { title = '', tag, scroll = true, showTitleBar = true, showBack = true, showMore = true }: Options = {},
  ): OpenDialog<T> =>
    overlay.show<T>(
      (close) => (
        <div
          className={`flex max-h-full w-full flex-col overflow-clip rounded-t-w-24 bg-black/90 pb-safe text-white backdrop-blur-lg ${height}`}
        >
          <VomoDialogIcon className="mt-8 mb-4 w-40 bg-white/10" />
          {showTitleBar && (
            <header className="flex h-44 shrink-0 items-center gap-16 px-16">
              {showBack ? (
                <VomoIconButton
                  icon="assets/images/app_back_white.webp"
                  label={tr('Back')}
                  className="size-24"
                  matchTextDirection
                  onClick={() => close()}
                />
              ) : (
                <i className="size-24" />
              )}
              <h2 className="grow truncate text-center font-semibold sp-16">{title}</h2>
              {showMore ? (
                <AssetGenImage src="assets/images/ic_more_dot_white.webp" className="size-24" />
              ) : (
                <i className="size-24" />
              )}
            </header>
          )}
          <div className={`min-h-0 grow ${scroll ? 'overflow-y-auto' : ''}`}>
            {typeof child === 'function' ? child(close) : child}
          </div>
        </div>
      ),
      { alignment: 'bottom', tag, keepSingle: true },
    ),
}
