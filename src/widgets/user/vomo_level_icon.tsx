/*
 * Puts the title's icon first, then the badges for activity, wealth and charm. Each badge depends
 * on its icon alone: a level with an icon but no number still gets a badge, with a placeholder for
 * the number.
 */
import type { UserLevel } from '#/model/me/user_details'
import { units } from '#/styles/units'
import { VomoTagLvWidget } from './vomo_level'
import { VomoNormalTagWidget } from './vomo_normal_tag_widget'

/**
 * The fields that the row reads. `Partial` lets a caller leave out a level that it doesn't want to
 * show.
 */
type Shown = 'activeLevel' | 'activeLevelIcon' | 'wealthLevel' | 'wealthLevelIcon' | 'charmLevel' | 'charmLevelIcon'

interface Props {
  /** Levels of the user. Those without an icon aren't shown. */
  level: Partial<Pick<UserLevel, Shown>>
  aristocracyIcon?: string | null | undefined
  /**
   * If it is left out, `VomoNormalTagWidget` uses its own default of 18.
   */
  aristocracyIconHeight?: number
  /**
   * Distance between the badges. The gap and the padding at the start are one unit smaller, so 5
   * gives 4 for both.
   */
  spacing: number
}

/** Badges of a user in one row: their noble title and their levels. */
export const VomoLevelIconWidget = ({ level, aristocracyIcon, aristocracyIconHeight, spacing }: Props) => (
  <span
    className="flex items-center justify-center"
    style={{ gap: units(spacing - 1), paddingInlineStart: units(spacing - 1) }}
  >
    <VomoNormalTagWidget icon={aristocracyIcon} height={aristocracyIconHeight} />
    {level.activeLevelIcon && <VomoTagLvWidget type="avtive" level={level.activeLevel} icon={level.activeLevelIcon} />}
    {level.wealthLevelIcon && <VomoTagLvWidget type="wealth" level={level.wealthLevel} icon={level.wealthLevelIcon} />}
    {level.charmLevelIcon && (
      <span className="ps-1">
        <VomoTagLvWidget type="charm" level={level.charmLevel} icon={level.charmLevelIcon} />
      </span>
    )}
  </span>
)
