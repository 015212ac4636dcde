import { Notifier } from '../state/notifier'

export type Details = object

export interface AgoraDebugEvent {
  readonly time: Date
  readonly name: string
  readonly message: string
  readonly isError: boolean
}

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
  updatedAt: new Date(),
  enable: false,
  connection: {} as Details,
  audio: {} as Details,
  networkQuality: {} as Details,
  debugLogs: [] as readonly AgoraDebugEvent[],
  rtcStats: {} as Details,
  localAudioStats: {} as Details,
  remoteAudioStats: {} as VoiceStatistics['remoteAudioStats'],
  audioVolumes: {} as Readonly<Record<string, number>>,
  events: [] as readonly AgoraDebugEvent[],
})
export type AgoraDebugPanelState = Readonly<ReturnType<typeof start>>

const MAX_EVENTS = 200

/** What a developer may see of the voice. While it is off, it keeps nothing. */
export class AgoraDebugPanelController extends Notifier<AgoraDebugPanelState> {
  constructor() {
    super(start())
  }

  configure(enable: boolean): void {
    this.state = { ...(enable ? this.state : start()), enable, updatedAt: new Date() }
  }

  clear(): void {
    this.state = { ...start(), enable: this.state.enable }
  }

  update(changes: Partial<AgoraDebugPanelState>): void {
    if (this.state.enable) this.state = { ...this.state, ...changes, updatedAt: new Date() }
  }

  /** Keeps what it doesn't change. */
  show(section: 'connection' | 'audio', changes: Details): void {
    this.update({ [section]: { ...this.state[section], ...changes } })
  }

  recordEvent(name: string, message = ''): void {
    this.#record('events', { name, message, isError: false })
  }

  recordError(name: string, message: string): void {
    this.#record('events', { name, message, isError: true })
    this.show('audio', { 'last error': name, 'error message': message })
  }

  recordDebugLog(name: string, message: string): void {
    this.#record('debugLogs', { name, message, isError: false })
  }

  /** The newest comes first. */
  #record(list: 'events' | 'debugLogs', event: Omit<AgoraDebugEvent, 'time'>) {
    this.update({ [list]: [{ time: new Date(), ...event }, ...this.state[list]].slice(0, MAX_EVENTS) })
  }
}
export const agoraDebugPanel = new AgoraDebugPanelController()
