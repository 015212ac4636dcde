import { Logger } from '#/utils/logger/logger'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'

/** Writes events of the voice connection to the log and to the debug panel. */
export const agoraDebugPanelAdapter = {
  network(event: string, message: string, error?: unknown): void {
    Logger.network(event, message, error)
    if (error === undefined) agoraDebugPanel.recordEvent(event, message)
    else agoraDebugPanel.recordError(event, `${message} ${error}`)
  },
  debug(event: string, message: string): void {
    Logger.debug(event, message)
    agoraDebugPanel.recordDebugLog(event, message)
  },
}
