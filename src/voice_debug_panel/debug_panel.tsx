import { type ReactNode, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { clipboard } from '#/platform/clipboard'
import { useWatch } from '#/state/use_state_object'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { showToast } from '#/widgets/vomo_toast'
import type { DebugController, DebugEvent } from './debug_controller'

/** Opens or closes a debug panel. It stays open on all pages. It is for developers, so its texts aren't translated. */
export function toggleDebugPanel<S extends object>(
  title: string,
  controller: DebugController<S>,
  sections: (state: DebugController<S>['state']) => ReactNode,
): void {
  if (overlay.isShowing(title)) overlay.dismiss(title)
  else
    overlay.show((close) => <Panel {...{ title, controller, sections }} onClose={() => close()} />, {
      tag: title,
      alignment: 'top-end',
      anyPage: true,
      touchThrough: true,
      label: title,
    })
}

interface Props<S extends object> {
  title: string
  controller: DebugController<S>
  sections: (state: DebugController<S>['state']) => ReactNode
  onClose: () => void
}

function Panel<S extends object>({ title, controller, sections, onClose }: Props<S>) {
  const state = useWatch(controller)
  return (
    <div dir="ltr" className="flex h-screen w-screen max-w-[420px] flex-col bg-panel text-[12px] text-white/90">
      <header className="flex items-center gap-[8px] px-[12px] pt-safe">
        <h1 className="grow py-[12px] font-semibold text-[14px]">{title}</h1>
        <Action onClick={() => copy(state)}>Copy</Action>
        <Action onClick={() => controller.clear()}>Clear</Action>
        <Action onClick={onClose}>Close</Action>
      </header>
      <div className="flex flex-col gap-[16px] overflow-y-auto p-[12px]">
        <Section title="Runtime">
          <VomoCustomSwitch label="Enable" value={state.enable} onChanged={(on) => controller.configure(on)} />
        </Section>
        {sections(state)}
      </div>
    </div>
  )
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

export function Section({ title, isFolded, children }: { title: string; isFolded?: boolean; children: ReactNode }) {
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

const text = (value: unknown) =>
  value instanceof Date
    ? value.toLocaleTimeString('en-GB')
    : typeof value === 'object'
      ? JSON.stringify(value)
      : `${value}`

/** Lists the fields of an object. Fields without a value are left out. */
export function Values({ of }: { of: object }) {
  const known = Object.entries(of).filter(([, value]) => value !== undefined && value !== '')
  if (!known.length) return <p>-</p>
  return (
    <dl className="flex flex-col gap-[4px]">
      {known.map(([name, value]) => (
        <div key={name} className="truncate">
          <dt className="inline text-white/50">{name} </dt>
          <dd className="inline">{text(value)}</dd>
        </div>
      ))}
    </dl>
  )
}

/** Lists events. A tap on an event copies it with all its details. */
export const Events = ({ of }: { of: readonly DebugEvent[] }) => (
  <>
    <Action disabled={!of.length} onClick={() => copy(of)}>
      Copy all
    </Action>
    <ol className="flex flex-col gap-[4px]">
      {of.map((event, i) => (
        <li key={of.length - i} className={event.isError ? 'text-tips-warn' : ''}>
          <button className="line-clamp-4 text-start wrap-anywhere" onClick={() => copy(event)}>
            {text(event.time)} {event.name} {event.message} {event.details && text(event.details)}
          </button>
        </li>
      ))}
    </ol>
  </>
)
