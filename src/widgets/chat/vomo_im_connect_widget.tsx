import { overlay } from '#/overlay/overlay'
import { vomoIMConnectStatuProvider } from '#/services/im/im_manager'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { LoadingAnimation } from '#/widgets/list_view/loading_animation'
import { useHasNetwork } from '#/widgets/use_has_network'

/**
 * Reconnects the service for private messages, and shows a dialog until it is connected. After 5 seconds without
 * success, an error message replaces the dialog.
 */
export function reconnectIm(): void {
  void overlay.show(
    <div className="flex h-136 w-120 flex-col items-center gap-8 rounded-w-24 bg-black/80 px-12 pt-20">
      <LoadingAnimation className="size-56" />
      <p className="line-clamp-2 text-center text-white/60 sp-13">{tr('Network Connecting')}</p>
    </div>,
    { tag: 'imConnect', label: tr('Network Connecting'), clickMaskDismiss: false, backDismiss: false },
  )
  void vomoIMConnectStatuProvider().reConnect()
}

/**
 * Notice above chats and the chat list, shown when private messages have been disconnected for a second. A tap
 * reconnects. Without any network, this is only an empty space: `VomoOfflineNotice` appears there, above all pages.
 */
export function VomoImConnectWidget() {
  const isConnected = useWatch(vomoIMConnectStatuProvider()) === 0
  if (!useHasNetwork())
    return <div className="h-40 shrink-0 transition-[height] delay-2000 duration-200 starting:h-0" />
  if (isConnected) return null
  return (
    <button
      className="flex h-40 w-full shrink-0 items-center gap-8 overflow-clip px-16 text-[#ff9800] transition-[height] delay-1000 duration-200 sp-12 starting:h-0"
      onClick={reconnectIm}
    >
      <AssetGenImage src="assets/images/badge.webp" className="size-20" />
      <span className="min-w-0 grow truncate text-start">{tr('Network interruption, click to reconnect')}</span>
      <AssetGenImage src="assets/images/ic_outline_morearrow_red.webp" className="size-20" matchTextDirection />
    </button>
  )
}
