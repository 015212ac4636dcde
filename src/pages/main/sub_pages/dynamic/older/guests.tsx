import type { BaseUserInfo } from '#/model/me/base_user_info'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMultipleUserAvatar } from '#/widgets/user/vomo_avatar'

/** Participants of an activity: the avatars of the first ones, at most `most`, and the number of all. */
export const Guests = ({ guests, most }: { guests: readonly BaseUserInfo[] | null; most: number }) => (
  <span className="flex items-center gap-6 tabular-nums">
    {!!guests?.length && <VomoMultipleUserAvatar users={guests.slice(0, most)} size={22} overlap={12} />}
    <AssetGenImage src="assets/images/activityJoin.png" className="w-14 shrink-0" />
    {guests?.length ?? 0}
  </span>
)
