import type { RoomInfo } from '#/model/room/room_info'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { useCountdownWhileVisible } from '#/widgets/use_countdown_while_visible'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/** Seconds until the user is taken into the room, unless they close this view before that. */
const COUNTDOWN = 6

interface Props {
  room: RoomInfo['detailInfo']
  /** Closes this view. `wantsIn` is true if the user has tapped "Join now" or the countdown has ended. */
  close: (wantsIn?: boolean) => void
}

export function RecommendedUserInRoomWidget({ room, close }: Props) {
  const left = useCountdownWhileVisible(COUNTDOWN, () => close(true))
  return (
    <section className="w-375 px-12 pt-safe">
      <div className="mt-8 rounded-w-16 bg-white p-16 text-black shadow-xl">
        <div className="flex items-start gap-12">
          <span className="rounded-full bg-main-primary/20 p-2">
            <VomoAvatarWidget avatar={room.avatar} size={58} />
          </span>
          <div className="min-w-0 grow pt-6">
            <h2 dir="auto" className="truncate font-bold sp-16">
              {room.title}
            </h2>
            <p className="mt-4 line-clamp-3 text-black/60 sp-12">{tr('enjoy my party')}</p>
          </div>
          <VomoIconButton
            icon="assets/images/ic_outline_close02.webp"
            label={tr('Close')}
            className="size-16"
            onClick={() => close()}
          />
        </div>
        <VomoEmberButton className="mt-12 h-36 w-full tabular-nums sp-14" onClick={() => close(true)}>
          {tr('Join now')} {left > 0 && left < COUNTDOWN && <bdi>{left}s</bdi>}
        </VomoEmberButton>
      </div>
    </section>
  )
}
