import { router } from '#/router/app_router'
import { LoginPageRoute } from '#/router/routes'
import { HttpError } from '#/services/http/http_client'
import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { useCountdown } from '#/widgets/use_countdown'
import { StartPicture } from './start_picture'
import { appStarterProvider } from './vomo_app_starter_provider'

/** The first page. Shows the start picture until `AppStarter` knows the next page. Without a network, it waits. */
export function VomoAppStarterPage() {
  const hasNetwork = useWatch(hasNetworkProvider())
  const start = useWatch(hasNetwork ? appStarterProvider() : undefined)
  return (
    <StartPicture>
      {start?.isLoading ? (
        <StartProgress />
      ) : start?.error !== undefined ? (
        <Failure error={start.error} />
      ) : (
        !hasNetwork && tr('Waiting for the network')
      )}
    </StartPicture>
  )
}

/** Shows a spinner after 2 seconds, and after 15 seconds an error message with a button to try again. */
function StartProgress() {
  const { left, start } = useCountdown(15)
  return left ? (
    <AssetGenImage
      src="assets/images/app_loading.webp"
      className="size-36 animate-spin transition-opacity delay-2000 starting:opacity-0"
    />
  ) : (
    <Failure onRetry={start} />
  )
}

interface FailureProps {
  error?: unknown
  onRetry?: () => void
}

/**
 * Offers to start again. If the server has refused a request, the user can also sign in again: the stored login may be
 * the reason.
 */
const Failure = ({ error, onRetry }: FailureProps) => (
  <>
    {tr('Network abnormality, please try again later')}
    <VomoEmberButton
      className="h-40 w-157"
      onClick={() => {
        appStarterProvider().invalidate()
        onRetry?.()
      }}
    >
      {tr('reconnect')}
    </VomoEmberButton>
    {error instanceof HttpError && !error.isTemporary && (
      <VomoSimpleLightTextButton className="h-40 rounded-w-30" onClick={() => router.go(LoginPageRoute())}>
        {tr('Sign in again')}
      </VomoSimpleLightTextButton>
    )}
  </>
)
