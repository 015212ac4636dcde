import { useEffect } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { Boundary } from '#/overlay/boundary'
import { overlay } from '#/overlay/overlay'
import { usePage } from '#/router/page_stack'
import { roomGiftControllerProvider } from '#/services/room_manager/gift/room_gift_controller'
import { pkResultDataProvider } from '#/services/room_manager/pk/pk_data'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { agoraChannelLifecycleControllerProvider } from '#/services/room_manager/rtc/agora_channel_lifecycle_controller'
import { strategyPushControllerProvider } from '#/services/strategy_push/strategy_push_controller'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { importWhenIdle } from '#/utils/wait'
import { type RequestedGame, useOpenRequestedGame } from './use_open_requested_game'
import { VomoRoomBackgroundLayer } from './vomo_room_background_layer'
import { VomoRoomDebugSquares } from './vomo_room_debug_squares'
import { askKeepOrExit } from './vomo_room_exit_dialog'
import { VomoRoomLayers } from './vomo_room_layers'
import { VomoVoiceRoomUILayer } from './vomo_voice_room_ui_layer'

/**
 * Preloads the sheets that open with one tap in the room. Called after the page has been mounted, when the network is
 * idle.
 */
const preloadSheets = () =>
  Promise.all([
    import('#/pages/room/widgets/user_card/show_user_card'),
    import('#/pages/room/widgets/tools/vomo_voice_room_basic_tools_dialog'),
    import('#/pages/room/widgets/room_detail/vomo_voice_room_info_detail_dialog'),
    import('#/pages/room/widgets/audience/vomo_voice_room_audience_list_dialog'),
  ])

interface Props extends RequestedGame {
  roomID: string
}

/** The page of the room that the user is in. Closing only the page doesn't leave the room. */
export function VomoVoiceRoomPage({ roomID, ...requestedGame }: Props) {
  const page = usePage()
  useEffect(() => () => agoraChannelLifecycleControllerProvider.existing(roomID)?.onRoomDisposed(), [roomID])
  useEffect(() => startTutorialOrInvitations(roomID), [roomID])
  useEffect(() => void importWhenIdle(preloadSheets), [])
  useEffect(() => {
    const timer = setTimeout(() => void strategyPushControllerProvider().triggerGameTimer(roomID), 1000)
    return () => clearTimeout(timer)
  }, [roomID])
  useOpenRequestedGame(roomID, requestedGame)

  const askToLeave = async () => {
    roomGiftControllerProvider(roomID).invalidate() // stops gift animations: users also tap "leave" to skip them
    const choice = await askKeepOrExit()
    if (choice === 'keep') page.close()
    if (choice !== 'exit') return
    void roomManagerProvider().state?.leave()
  }
  useBackGuard(() => {
    const result = pkResultDataProvider(roomID)
    if (result.state) result.state = null
    else void askToLeave()
  })

  return (
    <div className="relative size-full overflow-clip text-white">
      <Boundary>
        <VomoRoomBackgroundLayer roomId={roomID} />
      </Boundary>
      <VomoVoiceRoomUILayer roomId={roomID} />
      <VomoRoomLayers roomId={roomID} />
      <div className="absolute end-0 top-0 pt-safe">
        <button className="block h-76 w-46" aria-label={tr('Leave the room')} onClick={askToLeave} />
      </div>
      <VomoRoomDebugSquares />
    </div>
  )
}

/**
 * Starts the tutorial 300 ms after the room page has opened. If the room hasn't loaded by then or a dialog is open, the
 * tutorial waits until the page opens again. Users who have finished it are invited to take a seat and to follow the
 * room instead.
 */
function startTutorialOrInvitations(roomId: string) {
  const timer = setTimeout(async () => {
    const hasFinishedTutorial = await SpUtil.getBool('is_first_enter_room', false)
    if (hasFinishedTutorial) return void (await import('./widgets/tips/room_guides')).inviteToTakePart(roomId)
    const isReady = roomInfoDataProvider(roomId).value?.detailInfo.avatar && !overlay.isShowing()
    if (isReady) void (await import('./widgets/tips/vomo_tutorial_mark_utils')).VomoTutorialMarkUtils.showTutorial()
  }, 300)
  return () => clearTimeout(timer)
}
