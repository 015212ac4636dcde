import { envProvider } from '#/config/env'

/** Whether this build is for developers. */
export const isForDevelopers = () => import.meta.env.DEV || envProvider().state.envName.toLowerCase() === 'dev'

interface DebugTool {
  name: string
  /** Class with the colour of the tool's button, which floats over a room. */
  color: string
  open: () => Promise<unknown>
}

/**
 * Dialogs that change how a room behaves, and the panel with the state of the voice engine. Their code is loaded when
 * they are opened.
 */
export const debugTools: readonly DebugTool[] = [
  {
    name: 'Gifts in flight',
    color: 'bg-red-500',
    open: () =>
      import('#/pages/room/voice_room/widgets/gift_effect/gift_play_config_dialog').then((dialog) =>
        dialog.GiftPlayConfigDialog.show(),
      ),
  },
  {
    name: 'Animations in memory',
    color: 'bg-green-500',
    open: () => import('./animation_cache_config_dialog').then((dialog) => dialog.AnimationCacheConfigDialog.show()),
  },
  {
    name: 'Faults of the voice',
    color: 'bg-green-700',
    open: () => import('./agora_config_dialog').then((dialog) => dialog.AgoraConfigDialog.show()),
  },
  {
    name: 'Voice panel',
    color: 'bg-blue-500',
    open: async () => (await import('#/voice_debug_panel/agora_debug_panel_page')).AgoraDebugPanelOverlay.toggle(),
  },
]
