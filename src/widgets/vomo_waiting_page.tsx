import { tr } from '#/utils/translate'
import { VomoCommonBGView } from './vomo_common_bg_view'
import { VomoSimpleAppBar } from './vomo_simple_app_bar'
import { VomoSpinner } from './vomo_spinner'

/**
 * Shown while the code of a page loads. It stays invisible for the first 400 ms, so that it doesn't flash up before a
 * fast page.
 */
export const VomoWaitingPage = () => (
  <VomoCommonBGView>
    <div className="flex size-full flex-col transition-opacity delay-400 starting:opacity-0">
      <VomoSimpleAppBar />
      <div role="status" aria-label={tr('Loading...')} className="m-auto">
        <VomoSpinner className="size-36" />
      </div>
    </div>
  </VomoCommonBGView>
)
