import { type ReactNode, useState } from 'react'
import { overlay } from '../overlay/overlay'
import { clipboard } from '../platform/clipboard'
import { useWatch } from '../state/use_state_object'
import { VomoCustomSwitch } from '../widgets/vomo_custom_switch'
import { showToast } from '../widgets/vomo_toast'
import { type AgoraDebugEvent, agoraDebugPanel, type Details } from './agora_debug_panel_controller'

const TAG = 'agora_debug_panel'

/** What the voice does, live. For developers, so it isn't translated. */
export const AgoraDebugPanelOverlay = {
  toggle(): void {
    if (overlay.isShowing(TAG)) overlay.dismiss(TAG)
    else
      overlay.show((close) => <AgoraDebugPanelPage onClose={() => close()} />, {
        tag: TAG,
        alignment: 'top-end',
        anyPage: true,
        touchThrough: true,
        label: 'Agora Debug Panel',
      })
  },
}

async function copy(value: unknown) {
  await clipboard.copy(JSON.stringify(value, null, 2))
  showToast('Copied')
}

const Action = ({ children, onClick, disabled }: { children: string; onClick: () => void; disabled?: boolean }) => (
  <button className="rounded-[4px] bg-white/10 px-[8px] py-[4px] disabled:opacity-40" {...{ onClick, disabled }}>
    {children}
  </button>
)

function AgoraDebugPanelPage({ onClose }: { onClose: () => void }) {
  const state = useWatch(agoraDebugPanel)
  const volumes = Object.entries(state.audioVolumes).sort(([, a], [, b]) => b - a)
  return (
    <div dir="ltr" className="flex h-screen w-screen max-w-[420px] flex-col bg-panel text-[12px] text-white/90">
      <header className="flex items-center gap-[8px] px-[12px] pt-safe">
        <h1 className="grow py-[12px] font-semibold text-[14px]">Agora Debug Panel</h1>
        <Action onClick={() => copy(state)}>Copy</Action>
        <Action onClick={() => agoraDebugPanel.clear()}>Clear</Action>
        <Action onClick={onClose}>Close</Action>
      </header>
      <div className="flex flex-col gap-[16px] overflow-y-auto p-[12px]">
        <Section title="Runtime">
          <VomoCustomSwitch label="Enable" value={state.enable} onChanged={(on) => agoraDebugPanel.configure(on)} />
        </Section>
        <Section title="Connection">
          <Values of={{ ...state.connection, updated: state.updatedAt.toLocaleTimeString() }} />
        </Section>
        <Section title="Audio">
          <Values of={state.audio} />
        </Section>
        <Section title="Network Quality">
          <Values of={state.networkQuality} />
        </Section>
        <Section title="Debug">
          <Action disabled={!state.debugLogs.length} onClick={() => copy(state.debugLogs)}>
            Copy debug logs
          </Action>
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
          {volumes.map(([uid, volume]) => (
            <label key={uid} className="flex items-center gap-[8px]">
              {uid}
              <meter className="grow" max={255} value={volume} />
              {Math.round(volume)}
            </label>
          ))}
        </Section>
        <Section title="Events" isFolded>
          <Events of={state.events} />
        </Section>
      </div>
    </div>
  )
}

function Section({ title, isFolded, children }: { title: string; isFolded?: boolean; children: ReactNode }) {
  const [isOpen, setOpen] = useState(!isFolded)
  return (
    <section className="flex flex-col items-start gap-[4px] [&>:not(button)]:w-full">
      <button className="text-gold" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        {title} {isOpen ? '▴' : '▾'}
      </button>
      {isOpen && children}
    </section>
  )
}

const text = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : `${value}`)

const Values = ({ of }: { of: Details }) => (
  <dl className="grid grid-cols-2 gap-[4px]">
    {Object.entries(of).map(([name, value]) => (
      <div key={name} className="truncate">
        <dt className="inline text-white/50">{name} </dt>
        <dd className="inline">{text(value)}</dd>
      </div>
    ))}
  </dl>
)

const Events = ({ of }: { of: readonly AgoraDebugEvent[] }) => (
  <ol className="flex flex-col gap-[4px]">
    {of.map((event, i) => (
      <li key={of.length - i} className={event.isError ? 'text-tips-warn' : ''}>
        <button className="text-start" onClick={() => copy(event)}>
          {event.time.toLocaleTimeString()} {event.name} {event.message}
        </button>
      </li>
    ))}
  </ol>
)
