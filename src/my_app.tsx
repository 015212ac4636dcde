import { overlay } from './overlay/overlay'
import { OverlayHost } from './overlay/overlay_host'
import { router } from './router/app_router'
import { PageStack } from './router/page_stack'
import { useWatch } from './state/use_state_object'
import { translation } from './utils/translate'
import { VomoLoadingWidget } from './widgets/vomo_loading'

/** The pages, and what floats above them all. A change of language redraws everything. */
export function MyApp() {
  const { language } = useWatch(translation)
  return (
    <OverlayHost key={language} overlay={overlay} loading={VomoLoadingWidget}>
      <PageStack router={router} />
    </OverlayHost>
  )
}
