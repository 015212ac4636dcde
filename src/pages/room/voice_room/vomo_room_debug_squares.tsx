import { envProvider } from '../../../config/env'

const tools = [
  [
    'Gifts in flight',
    'bg-red-500',
    async () => (await import('./widgets/gift_effect/gift_play_config_dialog')).GiftPlayConfigDialog.show(),
  ],
  [
    'Voice',
    'bg-blue-500',
    async () => (await import('../../../voice_debug_panel/agora_debug_panel_page')).AgoraDebugPanelOverlay.toggle(),
  ],
] as const

/** Opens the tools of developers, in builds for them. */
export const VomoRoomDebugSquares = () =>
  envProvider().state.envName.toLowerCase() === 'dev' && (
    <div className="absolute start-50 top-0 flex gap-[15px]">
      {tools.map(([name, color, open]) => (
        <button key={name} aria-label={name} className={`size-[50px] ${color}`} onClick={open} />
      ))}
    </div>
  )
