import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { Events, Section, toggleDebugPanel, Values } from './debug_panel'

/** What the long link brings, and how it fares. */
export const LongConnectionDebugOverlay = {
  toggle: () =>
    toggleDebugPanel('Long Link', vomoLongLinkDebugService, ({ enable, commandLogs, errorLogs, ...connection }) => (
      <>
        <Section title="Connection">
          <Values of={connection} />
        </Section>
        <Section title="Errors">
          <Events of={errorLogs} />
        </Section>
        <Section title="Messages">
          <Events of={commandLogs} />
        </Section>
      </>
    )),
}
