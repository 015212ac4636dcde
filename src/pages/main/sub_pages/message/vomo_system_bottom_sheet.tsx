import { envProvider } from '#/config/env'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/**
 * Links to the customer service and to a discount on coins, below the chat with the system account. The server decides
 * which ones are shown. Hidden while an app store reviews this version.
 */
export function VomoSystemBottomSheet() {
  const functions = functionGameControllerProvider(roomManagerProvider().currentRoomID)
  useWatch(functions)
  const isAuditing = useWatch(deviceDataProvider())?.isVersionAuditing
  if (isAuditing || deviceDataProvider().isContainWithMyUID()) return null
  const { payMonetaryUrl, hasWebCashiers } = envProvider().state
  const isOffered = (position: number) => functions.isContain(VomoGameMicAreaModelType.systemMsg, position)
  const offers = [
    isOffered(11) && ([tr('Customer service'), LinkHandle.openCustomerService] as const),
    isOffered(10) && hasWebCashiers && ([tr('Recharge discount'), () => LinkHandle.openUrl(payMonetaryUrl)] as const),
  ].filter((offer) => !!offer)
  if (!offers.length) return null
  return (
    <footer className="mt-auto shrink-0 border-white/10 border-t bg-white/5 pb-safe">
      <div className="flex h-49 divide-x divide-white/10">
        {offers.map(([name, open]) => (
          <button
            key={name}
            className="flex flex-1 items-center justify-center gap-4 px-10 text-white sp-14"
            onClick={open}
          >
            <span className="line-clamp-2">{name}</span>
            <AssetGenImage src="assets/images/ic_system_more.webp" className="size-16" matchTextDirection />
          </button>
        ))}
      </div>
    </footer>
  )
}
