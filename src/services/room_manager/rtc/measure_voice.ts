import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import type { Unsubscribe } from '#/state/notifier'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'
import type { Microphone } from './microphone'
import { roomCapturedAudioProvider } from './room_captured_audio'
import type { VoiceEngine } from './voice_engine'

/** Whether an amplitude is above the noise of a quiet room: 0.01, or -40 decibels. */
const isSpeech = (level: number) => level > 0.01

/**
 * Measures the volume of each speaker every 0.8 seconds and the traffic every 2 seconds, until the returned function is
 * called.
 */
export function measureVoice(engine: VoiceEngine, microphone: Microphone, roomId: string): Unsubscribe {
  const showVolumes = () => {
    const volumes = new Map(
      [...engine.volumes()].map(([uid, level]) => [`${uid}`, isSpeech(level) ? Math.round(level * 255) : 0]),
    )
    // The user's own volume is always 10 or 0.
    volumes.set(`${authenticationUIDProvider().value}`, isSpeech(microphone.level) ? 10 : 0)
    const shown = roomCapturedAudioProvider.existing()
    if (shown) shown.state = volumes
    agoraDebugPanel.update({ audioVolumes: Object.fromEntries(volumes) })
  }
  const takeStatistics = async () => {
    const statistics = await engine.statistics()
    trafficStatsStore.recordRtcStats(roomId, statistics.rtcStats.received, statistics.rtcStats.sent)
    agoraDebugPanel.update(statistics)
  }
  const timers = [setInterval(showVolumes, 800), setInterval(takeStatistics, 2000)]
  return () => timers.forEach((timer) => clearInterval(timer))
}
