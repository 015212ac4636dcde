import { UserShutDownModel } from '#/model/me/user_shut_down'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/**
 * Says that a user, their device or their IP address is banned, until when and why. Renders nothing without a `record`.
 */
export function BanNotice({ record }: { record: string | null }) {
  if (!record) return null
  const ban = UserShutDownModel.of(record)
  const subject = ban.blackType === 2 ? tr('device') : ban.blackType === 3 ? tr('ip') : tr('user')
  return (
    <div role="note" className="relative flex shrink-0 gap-12 bg-[#fff6e5] px-16 py-10 font-bold text-[#c62828] sp-12">
      <AssetGenImage src="assets/images/tips.png" className="size-20" />
      <div className="flex min-w-0 flex-col gap-4">
        <p className="text-[#b75400] sp-15">{tr('This {} was banned', subject)}</p>
        {ban.lines.map((line) => (
          <p key={line} className="line-clamp-3">
            {line}
          </p>
        ))}
      </div>
    </div>
  )
}
