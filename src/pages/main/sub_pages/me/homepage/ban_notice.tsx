import { formatString } from '#/extension/ex_date'
import { UserShutDownModel } from '#/model/me/me_model'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Whom, until when and why the ban of a user meets; null when the record can't be read. */
function banOf(record: string | null): UserShutDownModel | null {
  try {
    return UserShutDownModel.fromJson(JSON.parse(record ?? ''))
  } catch {
    return null
  }
}

export function BanNotice({ record }: { record: string | null }) {
  const ban = banOf(record)
  if (!ban) return null
  const subject = ban.blackType === 2 ? tr('device') : ban.blackType === 3 ? tr('ip') : tr('user')
  return (
    <div role="note" className="relative flex shrink-0 gap-12 bg-[#fff6e5] px-16 py-10 font-bold text-[#c62828] sp-12">
      <AssetGenImage src="assets/images/tips.png" className="size-20" />
      <div className="flex min-w-0 flex-col gap-4">
        <p className="text-[#b75400] sp-15">{tr('This {} was banned', subject)}</p>
        <p className="line-clamp-3">
          {tr('Ban time: {}', leftToRight(`${formatString(ban.blackSTime)} - ${formatString(ban.blackETime)}`))}
        </p>
        <p className="line-clamp-3">{tr('Ban reason: {}', ban.blackRemark)}</p>
      </div>
    </div>
  )
}
