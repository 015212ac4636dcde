import type { ReactNode } from 'react'
import { type Close, type OpenDialog, type OverlayOptions, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { VomoDialogConfirmButton } from './vomo_dialog_confirm_button'

interface Content<T> {
  /** Heading as text. For any other view, use `title`. */
  headline?: string | undefined
  title?: ReactNode
  /** Description as text. For any other view, use `subtitle`. */
  desc?: string | undefined
  subtitle?: ReactNode
  confirm?: string | undefined
  /** Label of the cancel button. Pass '' for a dialog without one. */
  cancel?: string | undefined
  confirmWidget?: ReactNode
  cancelWidget?: ReactNode
  /** Shown below the buttons. */
  bottomChild?: ReactNode
  buttonAxis?: 'horizontal' | 'vertical' | undefined
  /**
   * Runs when the user confirms. The dialog stays open until this calls `close`. If `onConfirm` is missing, the confirm
   * button does nothing.
   */
  onConfirm?: ((close: Close<T>) => void) | undefined
  /** Runs when the user cancels, instead of closing the dialog. */
  onCancel?: ((close: Close<T>) => void) | undefined
}
type Options<T> = Content<T> & Pick<OverlayOptions, 'clickMaskDismiss' | 'permanent' | 'tag' | 'anyPage' | 'onDismiss'>

/** Dark dialog in the middle of the screen, which asks the user to confirm something. */
export const VomoGeneralDialog = {
  /** Resolves with true if the user confirms, otherwise with false. */
  ask: async (options: Omit<Options<boolean>, 'onConfirm' | 'onCancel'>): Promise<boolean> =>
    (await VomoGeneralDialog.show<boolean>({ ...options, onConfirm: (close) => close(true) })) ?? false,

  /**
   * Resolves with the value given to `close`. Replaces an open dialog of this kind, unless the two have different tags.
   */
  show: <T = void>(options: Options<T>): OpenDialog<T> =>
    overlay.show<T>((close) => <Box {...options} close={close} />, {
      ...options,
      tag: options.tag ?? 'general_dialog',
      clickMaskDismiss: options.clickMaskDismiss ?? false,
      backDismiss: false,
      keepSingle: true,
      label: options.headline || options.desc,
    }),

  dismiss: ({ tag, force = false }: { tag?: string; force?: boolean } = {}) => overlay.dismiss(tag, { force }),
}

const looks = {
  horizontal: {
    group: 'gap-16',
    cancel: 'w-110 font-medium sp-14',
    confirm: 'w-110 bg-[linear-gradient(70deg,#e6bc56,#a17c30)]',
  },
  vertical: {
    group: 'flex-col gap-4',
    cancel: 'w-247 sp-16',
    confirm: 'w-247 bg-[linear-gradient(81deg,#8e2c17,#be4d2b)]',
  },
}

function Box<T>({ close, headline, desc, buttonAxis = 'horizontal', ...content }: Content<T> & { close: Close<T> }) {
  const look = looks[buttonAxis]
  const {
    title = headline && <VomoDefaultTitle className={`pt-8 ${desc ? 'pb-6' : 'pb-32'}`}>{headline}</VomoDefaultTitle>,
    subtitle = desc && (
      <VomoDefaultSubtitle className={`pb-24 ${headline ? 'pt-6' : 'pt-12'}`}>{desc}</VomoDefaultSubtitle>
    ),
    confirm = tr('Confirm'),
    cancel = tr('Cancel'),
    onConfirm,
    onCancel = () => close(),
    confirmWidget = (
      <VomoDialogConfirmButton
        className={`font-medium text-white sp-14 ${look.confirm}`}
        onClick={() => onConfirm?.(close)}
      >
        {confirm}
      </VomoDialogConfirmButton>
    ),
    cancelWidget = (
      <VomoDialogConfirmButton className={`bg-white/10 text-white/80 ${look.cancel}`} onClick={() => onCancel(close)}>
        {cancel}
      </VomoDialogConfirmButton>
    ),
  } = content
  return (
    <div className="flex max-h-9/10 w-295 flex-col items-center overflow-y-auto rounded-w-16 bg-panel p-24">
      {title}
      {subtitle}
      <div className={`flex items-center justify-center ${look.group}`}>
        {buttonAxis === 'horizontal' && cancel && cancelWidget}
        {confirmWidget}
        {buttonAxis === 'vertical' && cancel && cancelWidget}
      </div>
      {content.bottomChild}
    </div>
  )
}

interface TextProps {
  className?: string
  children: ReactNode
}

export const VomoDefaultTitle = ({ className = '', children }: TextProps) => (
  <h2 className={`text-center font-semibold wrap-anywhere text-white sp-16 ${className}`}>{children}</h2>
)

export const VomoDefaultSubtitle = ({ className = '', children }: TextProps) => (
  <p className={`whitespace-pre-line text-center wrap-anywhere text-white/60 sp-14 ${className}`}>{children}</p>
)
