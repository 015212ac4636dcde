import { DigitalCurrency } from '../../../../../model/common/digital_currency'
import { RoomApi } from '../../../../../services/api/room_api'
import { digitalCurrencyControllerProvider } from '../../../../../services/room_manager/room_values'
import { useWatch } from '../../../../../state/use_state_object'
import { type Text, tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoBottomFloatDialog } from '../../../../../widgets/vomo_bottom_float_dialog'
import { VomoIconButton } from '../../../../../widgets/vomo_icon_button'

const options: readonly [currency: number, text: Text][] = [
  [DigitalCurrency.coins, 'Charm value is calculated based on the number of gold coins received as gifts.'],
  [DigitalCurrency.diamonds, 'Charm value is calculated based on the number of diamonds received as gifts.'],
]

/** The sheet in which the staff chooses what the charm of a room counts. */
export const VomoCharmSetWidget = {
  show: (roomId: string) =>
    VomoBottomFloatDialog.show((close) => <CharmSettings roomId={roomId} close={close} />, 'h-454', {
      showTitleBar: false,
      tag: 'CharmSet',
    }),
}

function CharmSettings({ roomId, close }: { roomId: string; close: () => void }) {
  const selected = useWatch(digitalCurrencyControllerProvider())
  const choose = async (currency: number) => {
    if (currency === selected || !(await RoomApi.charmSwitch(currency, roomId))) return
    digitalCurrencyControllerProvider().state = currency
  }
  return (
    <>
      <header className="flex min-h-44 items-center px-16">
        <VomoIconButton
          icon="assets/images/app_back_white.webp"
          label={tr('Back')}
          className="size-24"
          matchTextDirection
          onClick={close}
        />
        <h2 className="mx-auto line-clamp-2 max-w-280 text-center font-semibold sp-16">{tr('Charm set')}</h2>
        <i className="size-24" />
      </header>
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
                currency === selected
                  ? 'assets/images/ic_room_charm_sel.webp'
                  : 'assets/images/ic_room_charm_normal.webp'
              }
              className="size-15 shrink-0"
            />
            <span className="line-clamp-2">{tr(text)}</span>
          </button>
        ))}
      </div>
    </>
  )
}
