import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { signUpInfoProvider } from './sign_up_provider'

/** Nobles who may not have the reward today. */
const withoutReward = [2, 3, 4]

/** What nobles get for their check-in, and a hint for all others. */
export function VomoAristocracyDailyWidget({ inPopUp }: { inPopUp: boolean }) {
  const reward = useWatch(signUpInfoProvider()).value?.listModel?.aristocracySignInfo
  const isIncluded = reward?.isIncluded ?? false
  return (
    <section className={inPopUp ? 'w-270' : 'w-351'}>
      {!isIncluded && !withoutReward.includes(reward?.source ?? -1) && (
        <p className={`mb-12 line-clamp-2 text-center sp-12 ${inPopUp ? 'text-[#ffe9bd]' : ''}`}>
          {tr('Open Aristocracy and get more gold coins')}
        </p>
      )}
      <div
        className={`relative isolate flex flex-col items-center justify-end overflow-clip rounded-w-8 pb-6 ${inPopUp ? 'h-96' : 'h-100 bg-linear-to-b from-[#33201e] to-[#422e22]'}`}
      >
        {inPopUp && (
          <AssetGenImage
            src="assets/images/sign_up_layer_aristocracy_bg.webp"
            matchTextDirection
            className="absolute inset-0 -z-1 size-full"
          />
        )}
        {isIncluded && (
          <h3
            className={`absolute start-0 flex w-123 items-center justify-center text-[#2b1605] sp-10 ${inPopUp ? 'top-13 h-16 rounded-e-[calc(10*var(--w))] bg-linear-to-r from-[#ff9d2e] to-[#ffc46b]' : 'top-0 h-22 rounded-ee-[calc(10*var(--w))] bg-linear-to-r from-[#fff1cf] to-[#ffdb94]'}`}
          >
            {tr('Aristocracy Reward')}
          </h3>
        )}
        <i className="absolute inset-x-1/5 -bottom-1/3 -z-1 h-full animate-[pulse_3s_ease-in-out_infinite] bg-[radial-gradient(closest-side,#ffc96b73,transparent)]" />
        <AssetGenImage
          src={isIncluded ? 'assets/images/aristocracy_coins.webp' : 'assets/images/magic_book_gift.png'}
          className={inPopUp || isIncluded ? 'size-54' : 'size-75'}
        />
        {isIncluded && <span className="sp-10">x{reward?.rewardVOs.amount}</span>}
      </div>
    </section>
  )
}
