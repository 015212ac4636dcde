import { useEffect } from 'react'
import { Boundary } from './overlay/boundary'
import { allowTranslation } from './overlay/dom'
import { overlay } from './overlay/overlay'
import { OverlayHost } from './overlay/overlay_host'
import { hideStartPicture } from './pages/app_starter/hide_start_picture'
import { VomoReleaseNotice } from './pages/app_starter/vomo_release_notice'
import { router } from './router/app_router'
import { PageStack } from './router/page_stack'
import { useWatch } from './state/use_state_object'
import { reportMissingCode } from './utils/report_failure'
import { translation } from './utils/translate'
import { VomoLoadingWidget } from './widgets/dialogs/vomo_loading'
import { dragRowsWithMouse } from './widgets/drag_rows_with_mouse'
import { VomoRoomButtonLayer } from './widgets/room_button_layer/vomo_room_button_layer'
import { VomoOfflineNotice } from './widgets/vomo_offline_notice'
import { VomoWaitingPage } from './widgets/vomo_waiting_page'

/** The pages and everything above them. If the language changes, all of it is mounted again. */
export function MyApp() {
  const { language } = useWatch(translation)
  useEffect(hideStartPicture, [])
  useEffect(dragRowsWithMouse, [])
  useEffect(allowTranslation, [])
  useEffect(reportMissingCode, [])
  return (
    <>
      <OverlayHost key={language} overlay={overlay} loading={VomoLoadingWidget}>
        <PageStack router={router} waiting={VomoWaitingPage} />
        <Boundary>
          <VomoRoomButtonLayer />
          <VomoOfflineNotice />
        </Boundary>
      </OverlayHost>
      <VomoReleaseNotice />
    </>
  )
}
