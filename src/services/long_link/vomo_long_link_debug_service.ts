import { DebugController, type DebugEvent } from '#/voice_debug_panel/debug_controller'

const MOST_COMMANDS = 100
const MOST_ERRORS = 50

const start = () => ({
  connectionStatus: 'disconnected' as 'connecting' | 'connected' | 'reconnecting' | 'disconnected' | 'failed',
  currentUrl: '',
  nextReconnectAt: undefined as Date | undefined,
  reconnectCount: 0,
  currentRoomId: '',
  heartbeatStatus: 'idle' as 'idle' | 'healthy' | 'failed',
  lastHeartbeatAt: undefined as Date | undefined,
  messageCount: 0,
  inboundBytes: 0,
  lastChannel: '',
  commandLogs: [] as readonly DebugEvent[],
  errorLogs: [] as readonly DebugEvent[],
})

/** Collects data about the long link for the debug panel. */
class VomoLongLinkDebugService extends DebugController<ReturnType<typeof start>> {
  recordIncomingMessage(bytes: number, channel: string, publication: { event?: unknown; msgId?: unknown }): void {
    const { enable, messageCount, inboundBytes, commandLogs } = this.state
    if (!enable) return
    const name = `${publication.event ?? ''}` || channel
    const command = { name, message: `${publication.msgId ?? ''}`, details: { channel, bytes, payload: publication } }
    this.update({
      messageCount: messageCount + 1,
      inboundBytes: inboundBytes + bytes,
      lastChannel: channel,
      commandLogs: this.newest(commandLogs, MOST_COMMANDS, command),
    })
  }

  recordError(name: string, reason: unknown): void {
    const error = { name, message: `${(reason as Error | null)?.message ?? reason}`, isError: true }
    this.update({ errorLogs: this.newest(this.state.errorLogs, MOST_ERRORS, error) })
  }
}
export const vomoLongLinkDebugService = new VomoLongLinkDebugService(start)
