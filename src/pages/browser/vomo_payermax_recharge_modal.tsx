import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

/** Asks for confirmation before the user leaves a payment page and loses its bonus. Closes with true if they leave. */
export const VomoPayermaxRechargeModal = ({ close }: { close: (leaves?: boolean) => void }) => (
  <div className="relative flex w-310 flex-col items-center gap-12 rounded-w-20 bg-linear-to-b from-[#ffdea9] to-white to-19% px-24 pt-24 pb-20 text-center text-[#212121] sp-14">
    <VomoIconButton
      icon="assets/images/ic_outline_close02.webp"
      label={tr('Close')}
      className="absolute end-16 top-16 size-14"
      onClick={() => close()}
    />
    <h2 className="font-bold sp-22">{tr('Tips')}</h2>
    <p>
      {tr(
        'This recharge will get an additional 7% gold coin reward. If you quit the recharge, you will lose the preferential reward!',
      )}
    </p>
    <p>{tr('Do you want to continue recharging?')}</p>
    <button
      className="relative mt-12 h-40 w-248 rounded-full bg-linear-to-b from-[#ffbe00] to-[#fc7e0c] font-semibold text-white sp-18"
      onClick={() => close()}
    >
      {tr('Continue to top up')}
      <span
        dir="ltr"
        className="absolute end-0 -top-14 grid h-24 w-60 place-items-center bg-size-[100%_100%] font-bold sp-14"
        style={{ backgroundImage: 'url(assets/images/ic_off_tag.webp)' }}
      >
        +7%
      </span>
    </button>
    <button
      className="h-40 w-248 rounded-full border border-[#fc840b] bg-white font-semibold text-[#fc840b] sp-18"
      onClick={() => close(true)}
    >
      {tr('Give up')}
    </button>
  </div>
)
