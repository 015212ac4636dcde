import { BadgeSpreadModel } from '#/model/me/badge'
import { Logger } from '#/utils/logger/logger'
import { showBadgePreviewDialog } from './vomo_badge_preview_dialog'

/**
 * Converts a time in milliseconds, as pushes contain it, to an ISO text, as `BadgeSpreadModel` needs it. Returns other
 * values unchanged.
 */
const timeOf = (time: unknown) => (typeof time === 'number' ? new Date(time).toISOString() : time)

/** Shows a badge that was just earned. Resolves when the user closes the dialog, or at once if the badge is invalid. */
export async function showEarnedBadge(news: unknown): Promise<void> {
  try {
    const { obtainTime, expireTime, ...badge } = news as Record<string, unknown>
    const earned = { ...badge, obtainTime: timeOf(obtainTime), expireTime: timeOf(expireTime) }
    await showBadgePreviewDialog(BadgeSpreadModel.fromJson(earned).badge, { isNew: true })
  } catch (error) {
    Logger.error('parse_error', 'A pushed badge is invalid', error)
  }
}
