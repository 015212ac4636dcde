import type { ReactNode } from 'react'
import type { GamePartyModel, GamePartyTagModel } from '#/model/home/game_party'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { useNow } from '#/widgets/use_now'
import { VomoMultipleUserAvatar } from '#/widgets/user/vomo_avatar'
import { partyTime } from './party_time'

interface PictureProps {
  party: GamePartyModel
  className: string
  /** Shown in the upper corner opposite the tags. */
  corner?: ReactNode
  /** Shown at the lower edge. */
  children?: ReactNode
}

/** Picture of a party with its first and last tag. Pass classes for the size, the corners and the size of the texts. */
export const PartyPicture = ({ party: { picUrl, partyTags }, className, corner, children }: PictureProps) => (
  <div className={`relative flex flex-col justify-between overflow-clip text-white/90 ${className}`}>
    <NetworkImageWidget
      src={picUrl}
      width={343}
      placeholder="assets/images/game_party_defult_cover.webp"
      error="assets/images/game_party_defult_cover.webp"
      className="absolute! inset-0 size-full!"
    />
    {/* If the corner doesn't fit beside the tags, it moves below them. */}
    <div className="relative flex flex-wrap justify-between gap-x-8 gap-y-2 *:h-26">
      {partyTags.length > 0 && (
        <span className="flex max-w-full gap-8 rounded-ee-[16px] bg-black/30 px-8 whitespace-nowrap">
          {partyTags
            .filter((_, i) => i === 0 || i === partyTags.length - 1)
            .map((tag) => (
              <PartyTag key={tag.id} tag={tag} />
            ))}
        </span>
      )}
      {corner}
    </div>
    {children}
  </div>
)

/**
 * Picture of a party with its tags, its start time and a number of users: those in its room, or before the start, those
 * who have set a reminder.
 */
export function PartyCover({ party, className }: { party: GamePartyModel; className: string }) {
  const { isLive, onlineNum, subscribeNum, subscribeUserList } = party
  const time = (isLive || party.isUpcoming) && (
    <span className="ms-auto flex shrink-0 items-center gap-4 rounded-s-[16px] bg-black/30 px-8">
      {isLive ? (
        <i className="size-6 rounded-full bg-main-primary outline outline-white" />
      ) : (
        <AssetGenImage src="assets/images/ic_line_countdown.webp" className="size-12" />
      )}
      {isLive ? tr('On live') : <PartyTime party={party} />}
    </span>
  )
  return (
    <PartyPicture party={party} className={className} corner={time}>
      <div className="relative flex h-40 items-center gap-4 bg-linear-to-t from-black/30 px-8 font-medium sp-12">
        {isLive ? (
          <AssetGenImage src="assets/images/ic_home_live_icon_wave.webp" className="size-16" />
        ) : (
          <AssetGenImage src="assets/images/ic_line_reminded_width.webp" className="size-16" />
        )}
        {isLive ? onlineNum : subscribeNum}
        <span className="flex min-w-0 grow justify-end overflow-clip">
          <VomoMultipleUserAvatar users={subscribeUserList} size={20} overlap={6} />
        </span>
      </div>
    </PartyPicture>
  )
}

/** Text with the start time of a party that hasn't started yet, such as "Start in 5 minutes". It stays up to date. */
export const PartyTime = ({ party }: { party: GamePartyModel }) => useNow(() => partyTime(party))

/** Tag of a party, such as its subject, with its icon. */
export const PartyTag = ({ tag: { tagPic, arName, enName, trName, idName } }: { tag: GamePartyTagModel }) => (
  <span className="flex min-w-0 items-center gap-2">
    <NetworkImageWidget src={tagPic} size={14} />
    <span className="truncate">{GlobalTextDecoration.toggle(arName, enName, { tr: trName, id: idName })}</span>
  </span>
)
