import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { Events, Section, toggleDebugPanel, Values } from './debug_panel'

/** Debug panel with the state and the messages of the push connection ("long link"). */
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
