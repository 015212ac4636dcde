import { DebugController, type DebugEvent } from './debug_controller'

type Details = object

/** Measured values from the voice engine. */
export interface VoiceStatistics {
  readonly networkQuality: Details
  /** `received` and `sent` are the numbers of bytes since the user joined the voice channel. */
  readonly rtcStats: Details & { readonly received: number; readonly sent: number }
  readonly localAudioStats: Details
  /** Values for each of the other speakers, by user ID. */
  readonly remoteAudioStats: Readonly<Record<string, Details>>
}

/** Returns the empty state. The panel and the copied text show the fields in this order. */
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

/** Data for the debug panel of the voice engine. */
export class AgoraDebugPanelController extends DebugController<ReturnType<typeof start>> {
  /** Updates some values of a section. The other values stay. */
  show(section: 'connection' | 'audio', changes: Details): void {
    this.update({ [section]: { ...this.state[section], ...changes } })
  }

  /** Updates values like `show`. If a value has changed, it also adds an entry to the event log. */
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
