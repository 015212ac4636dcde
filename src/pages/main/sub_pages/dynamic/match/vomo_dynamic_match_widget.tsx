/*
 * Draws the card for a match as a picture with a dark gradient and text over it. `matchType`
 * selects the room, the user or the post, and that choice decides both the picture and the part
 * with the text. Each part returns exactly two elements, which the flex column of the card pushes
 * to its top and bottom edges.
 */
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel, DynamicMatchModel } from '#/model/dynamic/dynamic_list'
import type { HomeListModel } from '#/model/home/home_list_model'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { coverOf } from '#/pages/main/sub_pages/dynamic/moment'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/**
 * Values of `matchType`. The result page uses them too, to decide what its button opens.
 */
export const MatchType = { room: 1, user: 2, moment: 3 } as const

/** Card with the result of a search for a match: a room, a user or a post. */
export function VomoDynamicMatchWidget({ match }: { match: DynamicMatchModel }) {
  const { matchType } = match
  // At most one of these three is set, since data that doesn't belong to the type is ignored. With
  // an unknown type all three stay empty, and the card has no text.
  const room = matchType === MatchType.room ? match.homeRoomDTO : null
  const user = matchType === MatchType.user ? match.userBaseInfo : null
  const moment = matchType === MatchType.moment ? match.invitation : null
  // For a room, the cover is used only if there is no frame or the frame has no `circulationUrl`.
  // A post gets a cover for the full card width of 344 units.
  const picture = room
    ? (room.roomFrame?.circulationUrl ?? room.cover)
    : user
      ? user.avatar
      : moment && coverOf(moment, 344)
  // The order of the layers matters: the gradient comes after the picture to darken its lowest 135
  // of 456 units, and the text comes last so that it stays on top.
  return (
    <div className="relative h-456 w-344 shrink-0 overflow-clip rounded-w-16 bg-white/10 text-white">
      <VomoNetworkImage src={picture} width={344} height={456} error={null} loading="eager" />
      <i className="absolute inset-x-0 bottom-0 h-135 bg-linear-to-b from-transparent to-black" />
      <div className="absolute inset-0 flex flex-col justify-between p-16">
        {room && <Room room={room} />}
        {user && <User user={user} />}
        {moment && <Moment moment={moment} />}
      </div>
    </div>
  )
}

/**
 * The empty `<i />` takes the top edge, so that `justify-between` moves the title and the audience
 * to the bottom. A room without a list of its audience shows just the number of people online.
 */
const Room = ({ room: { title, audienceTop5, online } }: { room: HomeListModel }) => (
  <>
    <i />
    <div>
      <h2 dir="auto" className="truncate pb-12 font-bold sp-24">
        {title}
      </h2>
      <p className="flex items-center gap-12">
        {audienceTop5?.roomAudience?.map(({ userBase }) => (
          <VomoAvatarWidget
            key={userBase.uid}
            avatar={userBase.avatar}
            gender={userBase.gender}
            size={34}
            alt={userBase.nick}
          />
        ))}
        <span className="ms-auto flex items-center gap-4 sp-14">
          <AssetGenImage src="assets/images/home_people_icon.webp" className="size-16" />
          {online}
        </span>
      </p>
    </div>
  </>
)

/**
 * Without a mood picture, an empty `<i />` takes its place. If there were only one element,
 * `justify-between` would put the name at the top of the card.
 */
const User = ({ user: { nick, mood, constellation } }: { user: BaseUserInfo }) => (
  <>
    {mood ? <VomoNetworkImage src={mood} size={54} /> : <i />}
    <p className="flex items-center justify-between gap-12">
      <span dir="auto" className="truncate font-bold sp-24">
        {nick}
      </span>
      {constellation && <span className="shrink-0 rounded-w-22 bg-cyan-500/60 px-12 py-7 sp-16">{constellation}</span>}
    </p>
  </>
)

/**
 * The numbers are the lengths of lists in the post, and an absent list counts as 0. The address
 * line is left out if there is no address.
 */
const Moment = ({ moment: { sendUser, context, address, reply, commentResps } }: { moment: DynamicListBeanModel }) => (
  <>
    <VomoAvatarWidget avatar={sendUser?.avatar} gender={sendUser?.gender} size={54} alt={sendUser?.nick ?? ''} />
    <div className="flex flex-col gap-8">
      <p dir="auto" className="line-clamp-3 font-bold sp-24">
        {context}
      </p>
      {address && <Fact icon="assets/images/ic_location.webp">{address}</Fact>}
      <p className="flex gap-24">
        <Fact icon="assets/images/icon_like.webp">{reply?.length ?? 0}</Fact>
        <Fact icon="assets/images/ic_comment.webp">{commentResps?.length ?? 0}</Fact>
        <Fact icon="assets/images/ic_camera.webp">{reply?.length ?? 0}</Fact>
      </p>
    </div>
  </>
)

/**
 * `min-w-0` lets the element become narrower than its text, so that a long address ends in an
 * ellipsis. The icon keeps its size because of `shrink-0`.
 */
const Fact = ({ icon, children }: { icon: AssetImage; children: string | number }) => (
  <span className="flex min-w-0 items-center gap-4 sp-13">
    <AssetGenImage src={icon} className="size-18 shrink-0" />
    <span className="truncate">{children}</span>
  </span>
)
