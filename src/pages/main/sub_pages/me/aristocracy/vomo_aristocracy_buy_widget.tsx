import { type ReactNode, useRef, useState } from 'react'
import { formatRank } from '#/extension/ex_int'
import type { AristocracyModel, AristocracyUserInfo, ProductModel } from '#/model/me/aristocracy'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { leftToRight, tr, translation, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { chooseAbove } from '#/widgets/dialogs/choose_above'
import { VomoDefaultTitle, VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'
import { aristocracyDataProvider, isOnSale, priceOf } from './aristocracy_data'
import { aristocracyExpirationCountdownProvider } from './aristocracy_expiration_countdown'
import { showWelcome } from './show_welcome'

/**
 * Returns whether a user may get this noble grade, for themselves or as a present. If they hold a higher one, this
 * shows a message and returns false.
 */
function mayTake(grade: AristocracyModel, user: BaseUserInfo | undefined): boolean {
  const isLower = (user?.userLevel?.aristocracyLevel ?? 0) > grade.id && grade.id > 0
  if (isLower) showCenterToast(tr('have attained a higher rank of aristocracy'))
  return !isLower
}

async function buy(grade: AristocracyModel, product: ProductModel): Promise<void> {
  if (!mayTake(grade, myUserInfoProvider().value?.userBaseInfo)) return
  const isSure = await VomoGeneralDialog.ask({
    title: <VomoDefaultTitle className="pb-12">{tr('Please Confirm')}</VomoDefaultTitle>,
    subtitle: (
      <p className="pb-24 text-center text-white/60 sp-14">
        {trWith(
          'You will spend {} gold coins to activate {} for {} days.',
          <b className="text-[#ff8800]">{formatRank(priceOf(product))}</b>,
          <b className="text-[#ff8800]">{grade.name}</b>,
          product.day,
        )}
      </p>
    ),
  })
  if (!isSure) return
  const welcome = {
    film: grade.animationUrl ?? '',
    pictures: { img: `assets/images/aristocracy_buy_success_${translation.state.language}.png` },
  } as const
  await aristocracyDataProvider().buy(grade, product, null, () => void showWelcome(welcome))
}

function send(grade: AristocracyModel, product: ProductModel): void {
  const latest = () => aristocracyDataProvider().offered(grade, product) ?? product
  void VomoSendFriendDialog.show({
    title: tr('Send to friend'),
    source: aristocracyDataProvider(),
    send: async (user) => mayTake(grade, user) && aristocracyDataProvider().buy(grade, latest(), user.uid),
    notice: () => (
      <p className="flex items-center gap-8 px-4 sp-14">
        <span className="me-auto truncate">{grade.name}</span>
        <Offer product={latest()} />
      </p>
    ),
  })
}

/**
 * Bar at the bottom of the page where the user buys a noble grade, for themselves or as a present. For a grade that
 * isn't on sale, it says "Coming Soon".
 */
export function VomoAristocracyBuyWidget({ grade }: { grade: AristocracyModel }) {
  const [chosen, choose] = useState(0)
  const price = useRef<HTMLButtonElement>(null)
  const product = isOnSale(grade) && (grade.grades.find(({ id }) => id === chosen) ?? grade.grades[0])

  const open = async () => {
    const id = await chooseAbove(
      price.current,
      grade.grades.map((other) => [other.id, <Offer key={other.id} product={other} />]),
      { label: grade.name },
    )
    if (id !== undefined) choose(id)
  }
  return (
    <VomoAristocracyPurchasedWidget userInfo={grade.userInfo}>
      <div className={`flex h-76 items-center justify-between gap-12 px-16 ${product ? '' : 'opacity-60'}`}>
        {product ? (
          <>
            <button ref={price} className="flex min-w-0 flex-col items-start" aria-haspopup="listbox" onClick={open}>
              <span className="flex items-center">
                <Offer product={product} />
                <AssetGenImage src="assets/images/ic_fill_aristocracy_arrow.webp" className="ms-4 size-12" />
              </span>
              {product.discountPrice < product.price && (
                <s className="ms-26 text-white/60 sp-12">{formatRank(product.price)}</s>
              )}
            </button>
            <div className="flex h-44 shrink-0 overflow-clip rounded-full border border-[#ffedb0] font-semibold sp-14">
              <button className="min-w-72 bg-black/20 px-16" onClick={() => send(grade, product)}>
                {tr('Send')}
              </button>
              <button
                className="min-w-72 bg-linear-to-b from-[#fff6a8] to-[#ffdc4d] px-16 text-[#362a0a]"
                onClick={() => buy(grade, product)}
              >
                {tr('Buy')}
              </button>
            </div>
          </>
        ) : (
          <>
            <span className="flex items-center gap-6 font-bold sp-18">
              <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-20" />
              --
            </span>
            <span className="flex h-44 items-center rounded-full bg-golden px-24 font-semibold text-on-gold sp-14">
              {tr('Coming Soon')}
            </span>
          </>
        )}
      </div>
    </VomoAristocracyPurchasedWidget>
  )
}

/** Price of a product in coins, and the number of days for which the user gets the grade. */
const Offer = ({ product }: { product: ProductModel }) => (
  <span className="flex items-center gap-6 whitespace-nowrap">
    <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-20" />
    <bdi className="font-bold text-gold-light sp-18">{formatRank(priceOf(product))}</bdi>
    <span className="sp-12">/{tr('{} days', product.day)}</span>
  </span>
)

interface PurchasedProps {
  userInfo: AristocracyUserInfo | null
  children: ReactNode
}

/** Frame of the purchase bar. If the signed-in user holds the grade, it also shows the time until that expires. */
function VomoAristocracyPurchasedWidget({ userInfo, children }: PurchasedProps) {
  const countdown = aristocracyExpirationCountdownProvider(userInfo?.remainTime ?? 0)
  const left = useWatch(countdown)
  return (
    <footer className="relative shrink-0 rounded-t-w-12 bg-[#ffe2b8]">
      {left && (
        <p className="flex h-36 items-center justify-center gap-4 text-[#583916] sp-12">
          <AssetGenImage src="assets/images/ic_fill_countdown.webp" className="size-16" />
          {tr('Valid remaining time:')}{' '}
          <b className="tabular-nums">
            {tr('{} days', countdown.days)} {leftToRight(left)}
          </b>
        </p>
      )}
      <div className="rounded-t-w-12 bg-linear-to-r from-[#4a3514] via-[#6e4f1e] to-[#5a3f16] pb-safe">{children}</div>
    </footer>
  )
}
