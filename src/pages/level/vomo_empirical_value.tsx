import { UNKNOWN } from '#/extension/ex_int'
import type { UserLevelModel } from '#/model/me/level'
import { router } from '#/router/app_router'
import { AristocracyPageRoute, VomoVipPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'

interface Props {
  level: UserLevelModel | null | undefined
  /** True if the VIP level speeds up this kind of level. */
  hasVipBonus: boolean
}

/** Progress bar to the next level, with the bonuses that speed it up. */
export function VomoEmpiricalValue({ level, hasVipBonus }: Props) {
  const { userCurrentLevelAmount: amount = 0, nextLevelAmount: goal = 0 } = level ?? {}
  const share = level ? (goal > 0 ? Math.min(1, amount / goal) : 1) : 0
  return (
    <div className="flex flex-col gap-8">
      <p className="flex justify-between font-semibold text-white sp-12">
        <bdi>Lv.{level?.currentLevel ?? UNKNOWN}</bdi>
        <bdi>
          {level ? amount : UNKNOWN}/{level ? goal : UNKNOWN}
        </bdi>
      </p>
      <div
        role="progressbar"
        aria-valuenow={Math.round(100 * share)}
        className="h-6 overflow-clip rounded-full bg-white/10"
      >
        <div
          className="h-full rounded-full [background:var(--fill)] transition-[width] duration-700 ease-out starting:w-0"
          style={{ width: `${100 * share}%` }}
        />
      </div>
      <div className="flex gap-16">
        <Addition bonus={level?.aristocracyInfo} onClick={() => router.push(AristocracyPageRoute())} />
        {hasVipBonus && <Addition bonus={level?.vipInfo} onClick={() => router.push(VomoVipPageRoute())} />}
      </div>
    </div>
  )
}

/** Value of a bonus's `addition` that means that there is no bonus. */
const NOTHING = 100

interface AdditionProps {
  bonus: { iconUrl: string; addition: number } | null | undefined
  onClick: () => void
}

const Addition = ({ bonus, onClick }: AdditionProps) =>
  bonus &&
  bonus.addition !== NOTHING && (
    <button className="reach flex items-center gap-4 font-semibold sp-12" onClick={onClick}>
      <VomoNetworkImage src={bonus.iconUrl} size={20} fit="contain" error={null} />
      <span className="bg-linear-to-r from-gold to-gold-light bg-clip-text text-transparent">
        {tr('+{}% booster', bonus.addition)}
      </span>
      <AssetGenImage src="assets/images/ic_aristocracy_arrow.webp" matchTextDirection className="size-14" />
    </button>
  )
