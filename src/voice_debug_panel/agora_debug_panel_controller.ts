import { DebugController, type DebugEvent } from './debug_controller'

type Details = object

/** What the engine measures, as it tells it. */
export interface VoiceStatistics {
  readonly networkQuality: Details
  /** With the bytes of the channel so far. */
  readonly rtcStats: Details & { readonly received: number; readonly sent: number }
  readonly localAudioStats: Details
  /** By uid. */
  readonly remoteAudioStats: Readonly<Record<string, Details>>
}

/** In the order in which it is shown and copied. */
const start = () => ({
  connection: {} as Details,
  audio: {} as Details,
  networkQuality: {} as Details,
  debugLogs: [] as readonly DebugEvent[],
  rtcStats: {} as Details,
  localAudioStats: {} as Details,
  remoteAudioStats: {} as VoiceStatistics['remoteAudioStats'],
  audioVolumes: {} as Readonly<Record<string, number>>,
  events: [] as readonly DebugEvent[],
})

const MAX_EVENTS = 200

/** What a developer may see of the voice. */
export class AgoraDebugPanelController extends DebugController<ReturnType<typeof start>> {
  /** Keeps what it doesn't change. */
  show(section: 'connection' | 'audio', changes: Details): void {
    this.update({ [section]: { ...this.state[section], ...changes } })
  }

  /** The same, and records what is new of it. */
  change(section: 'connection' | 'audio', changes: Readonly<Record<string, string>>): void {
    const before: Readonly<Record<string, unknown>> = { ...this.state[section] }
    const news = Object.entries(changes).filter(([name, value]) => before[name] !== value)
    if (news.length) this.recordEvent(`${section}_changed`, news.map((entry) => entry.join('=')).join(' '))
    this.show(section, changes)
  }

  recordEvent(name: string, message = ''): void {
    this.#record('events', { name, message })
  }

  recordError(code: string, message: string): void {
    this.#record('events', { name: 'error', message, details: { code }, isError: true })
    this.show('audio', { 'last error': code, 'error message': message })
  }

  recordDebugLog(name: string, message: string): void {
    this.#record('debugLogs', { name, message })
  }

  #record(list: 'events' | 'debugLogs', event: Omit<DebugEvent, 'time'>) {
    this.update({ [list]: this.newest(this.state[list], MAX_EVENTS, event) })
  }
}
export const agoraDebugPanel = new AgoraDebugPanelController(start)
