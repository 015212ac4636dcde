import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { useHasNetwork } from '#/widgets/use_has_network'
import { VomoSpinner } from '#/widgets/vomo_spinner'

interface Props {
  /** By default, this says that the network is the reason. */
  text?: string | undefined
  /** Runs on a tap on the retry button. Without it, there is no button. */
  onRetry?: () => void
  isBusy?: boolean | undefined
}

/** View in place of content that couldn't be loaded. */
export function VomoFailedWidget({ text, onRetry, isBusy }: Props) {
  const hasNetwork = useHasNetwork()
  return (
    <div className="flex grow flex-col items-center justify-center gap-16 py-16">
      <AssetGenImage
        src={hasNetwork ? 'assets/images/app_data_empty.webp' : 'assets/images/app_network_error.webp'}
        className="h-121 w-204 object-cover"
      />
      <p className="px-24 text-center opacity-60 sp-14">{text || tr('Network abnormality, please try again later')}</p>
      {onRetry && (
        <VomoEmberButton className="flex h-40 w-157 items-center justify-center" disabled={isBusy} onClick={onRetry}>
          {isBusy && <VomoSpinner className="me-8 size-16" />}
          {hasNetwork ? tr('refresh') : tr('reconnect')}
        </VomoEmberButton>
      )}
    </div>
  )
}

/** Single line that says that something couldn't be loaded. A tap retries. */
export const VomoFailedLine = ({ onRetry }: { onRetry: () => void }) => (
  <button className="reach sp-13" onClick={onRetry}>
    {tr('Load failed')} · <span className="underline underline-offset-2">{tr('refresh')}</span>
  </button>
)
