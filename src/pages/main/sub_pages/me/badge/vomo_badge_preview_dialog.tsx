import { useState } from 'react'
import { formatDate, formatExpired } from '#/extension/ex_date'
import type { BadgeModel, MedalStage } from '#/model/me/badge'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { BadgePageRoute } from '#/router/routes'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { TabPager } from '#/widgets/tab_pager'

interface Options {
  /** True if the user has just earned the badge. The dialog then has a button to the page with all badges. */
  isNew?: boolean
}

/** Shows a badge in a dialog, with a page for each of its stages. */
export const showBadgePreviewDialog = (badge: BadgeModel, { isNew = false }: Options = {}): OpenDialog<void> =>
  overlay.show((close) => <VomoBadgePreviewDialog badge={badge} isNew={isNew} close={close} />, {
    maskColor: 'rgb(0 0 0 / 90%)',
    anyPage: isNew,
    clickMaskDismiss: false,
    label: badge.medalName ?? tr('Badge'),
  })

function VomoBadgePreviewDialog({ badge, isNew, close }: Required<Options> & { badge: BadgeModel; close: () => void }) {
  const [index, setIndex] = useState(badge.stageIndex)
  const stages = badge.medalStages ?? []
  const check = () => {
    close()
    const kind = badge.medalType ?? 1
    void router.push(BadgePageRoute({ initialIndex: kind >= 1 && kind <= 3 ? kind - 1 : 0 }))
  }
  return (
    <div className="relative flex h-[100cqh] w-[100cqw] flex-col items-center text-white">
      <AssetGenImage
        src="assets/images/bg_badge_ray.webp"
        className="pointer-events-none absolute top-0 w-full animate-[spin_40s_linear_infinite] [mask:radial-gradient(closest-side,black_40%,transparent)]"
      />
      <TabPager index={index} onIndexChange={setIndex}>
        {stages.map((stage, i) => (
          <div
            key={i}
            className="flex grow flex-col items-center gap-8 overflow-y-auto px-24 text-center text-shadow-[0_1px_6px_black]"
          >
            <BadgePreviewContent badge={badge} stage={stage} isReached={i < (badge.currentStage ?? 0)} />
            {isNew && (
              <VomoEmberButton className="mt-24 w-160 shrink-0" onClick={check}>
                {tr('To check')}
              </VomoEmberButton>
            )}
          </div>
        ))}
      </TabPager>
      {stages.length > 1 && <StageStrip stages={stages} index={index} onChoose={setIndex} />}
      <VomoIconButton
        icon="assets/images/backpack_preview_close.webp"
        label={tr('Close')}
        className="mt-24 mb-[calc(32*var(--w)+env(safe-area-inset-bottom))] size-32"
        onClick={close}
      />
    </div>
  )
}

const placeholder = 'assets/images/ic_badge_placeholder.png'

function BadgePreviewContent({
  badge,
  stage,
  isReached,
}: {
  badge: BadgeModel
  stage: MedalStage
  isReached: boolean
}) {
  const { animation, icon, desc, obtainTime, expireTime } = stage
  return (
    <>
      <div className="mt-[min(calc(150*var(--w)),16cqh)] flex size-220 shrink-0 items-center justify-center">
        {isReached && animation ? (
          <VomoEffectPlayer src={animation} loop fit="contain" />
        ) : (
          <span className={isReached ? '' : 'grayscale'}>
            <VomoNetworkImage src={icon} size={154} error={placeholder} />
          </span>
        )}
      </div>
      <h2 className="font-bold sp-20">{badge.medalName}</h2>
      {badge.giftIcon && <VomoNetworkImage src={badge.giftIcon} size={48} />}
      <p className="text-white/80 sp-13">{desc}</p>
      <p className="text-white/60 sp-13">
        {isReached
          ? obtainTime && tr('Time obtained {}', leftToRight(formatDate(new Date(obtainTime), 'yyyy-MM-dd')))
          : tr('Not Achieved')}
      </p>
      {expireTime && (
        <p className="flex items-center gap-4 text-white/60 sp-13">
          <AssetGenImage src="assets/images/ic_fill_countdown.webp" isTinted className="size-18" />
          {formatExpired(Date.parse(expireTime))}
        </p>
      )}
    </>
  )
}

interface StripProps {
  stages: readonly MedalStage[]
  index: number
  onChoose: (index: number) => void
}

const StageStrip = ({ stages, index, onChoose }: StripProps) => (
  <div className="flex max-w-full items-center overflow-x-auto px-16">
    {stages.map(({ icon, desc }, i) => (
      <div key={i} className="flex shrink-0 items-center">
        {i > 0 && <i className="mx-12 h-2 w-18 bg-linear-to-r from-transparent to-white rtl:bg-linear-to-l" />}
        <button
          aria-label={desc ?? `${i + 1}`}
          aria-current={i === index}
          className="size-56 transition-[scale,opacity] not-aria-current:scale-86 not-aria-current:opacity-60"
          onClick={() => onChoose(i)}
        >
          <VomoNetworkImage src={icon} size={56} error={placeholder} />
        </button>
      </div>
    ))}
  </div>
)
