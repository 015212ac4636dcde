/*
 * Draws the cells of the gift panel. A gift's cell takes its selection and count from providers
 * that belong to the room, so a tap only writes to `selectedGiftProvider` and the cells follow
 * from there. The lock is derived from the gift and the user's level at each render, and it blocks
 * selection but not the preview. The cell for clothing stands apart: it selects nothing and leads
 * to another page.
 */
import { type MouseEvent, type ReactNode, type RefObject, useEffect, useRef } from 'react'
import type { GiftModel } from '#/model/gift/gift'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { MeBackPackPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { isMotionReduced, spring } from '#/utils/motion'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoGradientBorderBox } from '#/widgets/vomo_gradient_border_box'
import { giftSendCountProvider, selectedGiftProvider } from './choice/selected_gift'
import { lockOf, showLock } from './gift_lock'
import { GIFT_SIZE } from './show_gift_panel'

interface Props {
  gift: GiftModel
  /** True if the gift is in the user's backpack. */
  isOwned: boolean
  roomId: string
  /** Element of the gift panel. The preview of the gift's animation opens above this element. */
  panel: RefObject<HTMLElement | null>
}

/**
 * Gift in the gift panel. A tap selects it, or says which rank the user needs for it. A long press plays its animation.
 */
export function GiftFrame({ gift, isOwned, roomId, panel }: Props) {
  // Compares with `isSame` instead of by identity, because a refreshed list brings new objects for
  // the same gifts.
  const isSelected = useWatch(selectedGiftProvider(roomId), (selected) => gift.isSame(selected))
  // Undefined until the user's info has loaded, so `lockOf` must accept a missing level.
  const level = useWatch(myUserInfoProvider(), ({ value }) => value?.userBaseInfo.userLevel)
  const lock = lockOf(gift, level)
  const content = useRef<HTMLSpanElement>(null)
  // The order matters: a tap on the selected gift does nothing, and the lock is checked before
  // `set`, so a tap can't select a locked gift.
  const choose = () => {
    if (isSelected) return
    if (lock) return showLock(lock)
    selectedGiftProvider(roomId).set(gift)
    spring(content.current, 600)
  }
  // A long press or a right click arrives as a context menu event. The browser's own menu is
  // suppressed even if the gift has no animation.
  const preview = (event: MouseEvent) => {
    event.preventDefault()
    if (gift.animationUrl) showPreview(gift.animationUrl, panel.current)
  }
  // There is room for one badge, so the VIP badge wins if a gift has both.
  const badge = gift.vipInfo ?? gift.aristocracyInfo
  // A positive price is shown with a coin, 0 as "free", and a negative one not at all. The count
  // to send and the owned amount share the same corner; `isOwned` makes sure that only one of them
  // appears.
  return (
    <button
      aria-pressed={isSelected}
      className={`size-90 active:scale-97 ${lock ? 'opacity-50' : ''}`}
      onClick={choose}
      onContextMenu={preview}
    >
      {isSelected && <SelectedMark />}
      <span ref={content} className="flex size-full flex-col items-center pt-3">
        <Breathing isOn={isSelected}>
          <VomoNetworkImage
            src={gift.icon}
            size={GIFT_SIZE}
            fit="contain"
            error="assets/images/default_gift_icon.webp"
            loading="eager"
          />
        </Breathing>
        <span dir="auto" className="w-full truncate px-2 text-center! sp-12">
          {gift.name}
        </span>
        <span className="flex items-center gap-2 text-white/60 sp-10">
          {gift.price > 0 && <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-10" />}
          {gift.price > 0 ? gift.price : gift.price === 0 && tr('free')}
        </span>
      </span>
      {isSelected && !isOwned && <Count roomId={roomId} />}
      {isOwned && !!gift.amount && (
        <span className="absolute start-6 top-6 h-16 min-w-24 rounded-w-8 bg-white/15 px-4 text-center font-medium leading-[calc(16*var(--w))] sp-10">
          x{gift.amount}
        </span>
      )}
      {gift.cornerMark && (
        <VomoNetworkImage
          src={gift.cornerMark}
          width={37}
          height={16}
          fit="contain"
          error={null}
          className="absolute! end-6 top-6"
        />
      )}
      {badge && (
        <VomoNetworkImage src={badge.icon} size={15} fit="contain" error={null} className="absolute! top-5 right-5" />
      )}
    </button>
  )
}

const SelectedMark = () => (
  <span className="absolute inset-0">
    <VomoGradientBorderBox
      className="size-full rounded-w-16 bg-linear-to-br from-[#ffd98a]/20 to-[#7a4a1c]/20"
      line="inset-0 bg-linear-to-br from-[#ffd98a] to-[#7a4a1c] p-[2px]"
    />
  </span>
)

/**
 * A component of its own, so that only the selected cell, the one place where it is mounted,
 * watches the count.
 */
function Count({ roomId }: { roomId: string }) {
  const count = useWatch(giftSendCountProvider(roomId))
  return (
    <span className="absolute start-6 top-6 rounded-w-4 bg-linear-to-r from-gold-light to-gold px-4 font-medium text-on-gold leading-[calc(16*var(--w))] sp-10">
      x{count}
    </span>
  )
}

/** Makes the picture of the selected gift grow and shrink. */
function Breathing({ isOn, children }: { isOn: boolean; children: ReactNode }) {
  // The pulse has its own element inside the one that `spring` moves, so the two animations don't
  // compete for the same element.
  const box = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    if (!isOn || isMotionReduced()) return
    // One swing from 1 to 1.12 takes 900 ms and the way back another 900 ms, without end.
    const breath = box.current!.animate(
      { scale: [1, 1.12] },
      { duration: 900, direction: 'alternate', easing: 'ease-in-out', iterations: Infinity },
    )
    // The animation never finishes by itself. Cancelling it on deselection or unmount also returns
    // the picture to its normal size.
    return () => breath.cancel()
  }, [isOn])
  return <span ref={box}>{children}</span>
}

function showPreview(src: string, panel: HTMLElement | null): void {
  // `onComplete` refers to `preview` before it is assigned, which works because the callback runs
  // only after `overlay.show` has returned.
  const preview = overlay.show(
    <div className="m-12 h-242 max-h-[30cqh] w-174 overflow-clip rounded-[12px] bg-black shadow-[0_0_15px_#000]">
      <VomoEffectPlayer src={src} onComplete={() => preview.close()} />
    </div>,
    { target: panel, alignment: 'top-end', label: tr('Gift animation effect') },
  )
}

/** First cell of the backpack. It opens the page with the things that the user can wear. */
export function DressUpFrame({ close }: { close: () => void }) {
  // Closes the panel first, so that it doesn't remain over the page that opens.
  const open = () => {
    close()
    void router.push(MeBackPackPageRoute({ initialIndex: 0 }))
  }
  return (
    <button
      className="flex size-90 flex-col items-center justify-center gap-9 rounded-w-14 bg-linear-to-b from-[#8a5cff] to-[#4a2a9e] sp-11"
      onClick={open}
    >
      <AssetGenImage src="assets/images/gift_to_dress.png" className="h-33 w-38" />
      {tr('Dress up')}
    </button>
  )
}
