import { DigitalCurrency } from '#/model/common/digital_currency'
import { showStaffSheet } from '#/pages/room/widgets/management/show_staff_sheet'
import { RoomApi } from '#/services/api/room_api'
import { digitalCurrencyControllerProvider } from '#/services/room_manager/mic_area/charm_status'
import { useWatch } from '#/state/use_state_object'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

const options: readonly [currency: number, text: Text][] = [
  [DigitalCurrency.coins, 'Charm value is calculated based on the number of gold coins received as gifts.'],
  [DigitalCurrency.diamonds, 'Charm value is calculated based on the number of diamonds received as gifts.'],
]

/** A sheet in which the owner or an admin chooses whether charm is counted in coins or in diamonds. */
export const VomoCharmSetWidget = {
  show: (roomId: string): void => showStaffSheet(roomId, tr('Charm set'), <CharmSettings roomId={roomId} />, 'h-454'),
}

function CharmSettings({ roomId }: { roomId: string }) {
  const selected = useWatch(digitalCurrencyControllerProvider())
  const choose = async (currency: number) => {
    if (currency === selected || !(await RoomApi.charmSwitch(currency, roomId))) return
    digitalCurrencyControllerProvider().state = currency
  }
  return (
    <div role="radiogroup" aria-label={tr('Charm set')}>
      {options.map(([currency, text]) => (
        <button
          key={currency}
          role="radio"
          aria-checked={currency === selected}
          className="flex h-56 w-full items-center gap-12 px-16 text-start active:bg-white/5 sp-13"
          onClick={() => choose(currency)}
        >
          <AssetGenImage
            src={
              currency === selected ? 'assets/images/ic_room_charm_sel.webp' : 'assets/images/ic_room_charm_normal.webp'
            }
            className="size-15 shrink-0"
          />
          <span className="line-clamp-2">{tr(text)}</span>
        </button>
      ))}
    </div>
  )
}
