import { agoraDebugPanel } from './agora_debug_panel_controller'
import { Events, Section, toggleDebugPanel, Values } from './debug_panel'

type State = typeof agoraDebugPanel.state

/** Debug panel with the state of the voice engine. */
export const AgoraDebugPanelOverlay = {
  toggle: () => toggleDebugPanel('Agora Debug Panel', agoraDebugPanel, (state) => <Sections {...state} />),
}

const Sections = (state: State) => (
  <>
    <Section title="Connection">
      <Values of={{ ...state.connection, updated: state.updatedAt }} />
    </Section>
    <Section title="Audio">
      <Values of={state.audio} />
    </Section>
    <Section title="Network Quality">
      <Values of={state.networkQuality} />
    </Section>
    <Section title="Debug">
      <Events of={state.debugLogs} />
    </Section>
    <Section title="RTC Stats" isFolded>
      <Values of={state.rtcStats} />
    </Section>
    <Section title="Local Audio Stats" isFolded>
      <Values of={state.localAudioStats} />
    </Section>
    <Section title="Remote Audio Stats" isFolded>
      {Object.entries(state.remoteAudioStats).map(([uid, stats]) => (
        <Section key={uid} title={`uid ${uid}`}>
          <Values of={stats} />
        </Section>
      ))}
    </Section>
    <Section title="Audio Volume">
      <Volumes of={state.audioVolumes} />
    </Section>
    <Section title="Events" isFolded>
      <Events of={state.events} />
    </Section>
  </>
)

/** Volume of each speaker. The loudest one is first. */
const Volumes = ({ of }: { of: State['audioVolumes'] }) =>
  Object.entries(of)
    .sort(([, a], [, b]) => b - a)
    .map(([uid, volume]) => (
      <label key={uid} className="flex items-center gap-[8px]">
        {uid}
        <meter className="grow" max={255} value={volume} />
        {Math.round(volume)}
      </label>
    ))
