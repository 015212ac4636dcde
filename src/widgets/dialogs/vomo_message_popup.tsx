import type { ReactNode } from 'react'
import { type Close, type OpenDialog, type OverlayOptions, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoSimpleDarkTextButton } from '#/widgets/buttons/vomo_simple_dark_text_button'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'

export type VomoMessagePopUpButtonAxis = 'none' | 'one' | 'row' | 'column'

interface Content {
  message?: string | undefined
  messageWidget?: ReactNode
  /** Shown below the message. */
  attachWidget?: ReactNode
  confirmTitle?: string | undefined
  confirmWidget?: ReactNode
  cancelTitle?: string | undefined
  /** Runs on a tap on the confirm button, instead of closing the pop-up. */
  onConfirmPressed?: ((close: Close<boolean>) => void) | undefined
  onCancelPressed?: ((close: Close<boolean>) => void) | undefined
  showCloseButton?: boolean | undefined
}
type Options = Content &
  Pick<OverlayOptions, 'clickMaskDismiss' | 'backDismiss' | 'permanent' | 'tag' | 'anyPage' | 'onDismiss'>

/** Light dialog in the middle of the screen, for notices and questions. */
export const VomoMessagePopUp = {
  /**
   * Resolves with true if the user confirms, otherwise with undefined. `axis` says which buttons there are: none, only
   * the confirm button, or both in a row or a column.
   */
  show: (title: string, axis: VomoMessagePopUpButtonAxis, options: Options = {}): OpenDialog<boolean> =>
    overlay.show<boolean>((close) => <Card {...options} title={title} axis={axis} close={close} />, {
      ...options,
      clickMaskDismiss: options.clickMaskDismiss ?? false,
      label: title || options.message,
    }),
}

interface CardProps extends Content {
  title: string
  axis: VomoMessagePopUpButtonAxis
  close: Close<boolean>
}

function Card({ title, axis, close, message, messageWidget, showCloseButton, ...content }: CardProps) {
  const body = message ?? messageWidget
  return (
    <div
      className={`flex max-h-9/10 w-295 flex-col overflow-y-auto rounded-w-16 bg-white px-24 pb-24 text-center wrap-anywhere text-black/60 sp-14 ${showCloseButton ? 'pt-12' : 'pt-32'}`}
    >
      {showCloseButton && (
        <VomoIconButton
          icon="assets/images/ic_outline_close.webp"
          label={tr('Close')}
          className="size-18 self-end rtl:self-start"
          onClick={() => close()}
        />
      )}
      {title && <h2 className="font-semibold text-black/90">{title}</h2>}
      {body && <div className="min-h-0 overflow-y-auto whitespace-pre-line py-12">{body}</div>}
      {content.attachWidget}
      <div className={`flex ${body ? 'pt-24' : 'pt-32'} ${axis === 'column' ? 'flex-col gap-4' : 'gap-16'}`}>
        <Buttons {...content} axis={axis} close={close} />
      </div>
    </div>
  )
}

function Buttons({ axis, close, ...content }: Omit<CardProps, 'title'>) {
  const width = axis === 'row' ? 'w-115' : 'w-247'
  const {
    confirmTitle = tr('OK'),
    onConfirmPressed = () => close(true),
    cancelTitle = tr('Cancel'),
    onCancelPressed = () => close(),
    confirmWidget = (
      <VomoSimpleDarkTextButton
        className={`h-48 rounded-w-24 bg-main-deep font-medium text-white ${width}`}
        onClick={() => onConfirmPressed(close)}
      >
        {confirmTitle}
      </VomoSimpleDarkTextButton>
    ),
  } = content
  if (axis === 'none') return null
  const cancel = axis !== 'one' && (
    <VomoSimpleLightTextButton
      className={`h-48 rounded-w-24 ${width} ${axis === 'row' ? 'bg-widget-background text-black/60' : 'text-black/60'}`}
      onClick={() => onCancelPressed(close)}
    >
      {cancelTitle}
    </VomoSimpleLightTextButton>
  )
  return (
    <>
      {axis === 'row' && cancel}
      {confirmWidget}
      {axis === 'column' && cancel}
    </>
  )
}
