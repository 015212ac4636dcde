import { BadgeSpreadModel } from '#/model/me/badge'
import { Logger } from '#/utils/logger/logger'
import { showBadgePreviewDialog } from './vomo_badge_preview_dialog'

/** Pushes have their times in milliseconds. */
const timeOf = (time: unknown) => (typeof time === 'number' ? new Date(time).toISOString() : time)

/** Settles when the user has closed it, or when it can't be read. */
export async function showEarnedBadge(news: unknown): Promise<void> {
  try {
    const { obtainTime, expireTime, ...badge } = news as Record<string, unknown>
    const earned = { ...badge, obtainTime: timeOf(obtainTime), expireTime: timeOf(expireTime) }
    await showBadgePreviewDialog(BadgeSpreadModel.fromJson(earned).badge, { isNew: true })
  } catch (error) {
    Logger.error('parse_error', 'showEarnedBadge error', error)
  }
}
