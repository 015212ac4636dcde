import { VomoCommonBGView } from '../widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '../widgets/vomo_simple_app_bar'

/** Stands in for a page that isn't there yet, under its name. */
export const comingPage = (name: string) => () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={name} />
  </VomoCommonBGView>
)
