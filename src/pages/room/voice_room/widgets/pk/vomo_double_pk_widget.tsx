/*
 * Draws the panel of a running two-sided PK. The outer component watches the room's PK state and
 * turns it into a list with one entry, or none, which the exit-animation hook maps to rendered
 * panels. The list form lets a finished PK stay on screen while its height collapses, although the
 * provider no longer supplies it. Inside, the panel looks up the red and blue sides and hands each
 * one's user, score and givers to small presentational parts. A missing side, score or giver falls
 * back to a neutral display.
 */
import { useMemo } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { PkInfoModel, PkUserModel } from '#/model/room/room_push'
import { useExitAnimation } from '#/overlay/use_exit_animation'
import { BLUE, pkDataProvider, RED, sideOf } from '#/services/room_manager/pk/pk_data'
import { useWatch } from '#/state/use_state_object'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { PkUserAvatar } from './pk_user_avatar'
import { TurnOffButton } from './turn_off_button'
import { VomoPKCountDownWidget } from './vomo_pk_count_down_widget'
import { VomoPkProgressWidget } from './vomo_pk_progress_widget'

/**
 * The class names are written out in full because Tailwind finds classes by scanning the source
 * text, so names assembled at run time from a colour would get no styles.
 */
const colors = {
  red: {
    avatar: 'border-[1.5px] border-[#d80090]',
    giver: 'border-[#ff4dc7]',
    seat: 'assets/images/double_pk_red_seat.webp',
  },
  blue: {
    avatar: 'border-[1.5px] border-[#245deb]',
    giver: 'border-[#55a3ff]',
    seat: 'assets/images/double_pk_blue_seat.webp',
  },
} as const
type Color = keyof typeof colors

/** The panel of a PK between two users, above the seats. Its height is animated when the PK starts and ends. */
export function VomoDoublePKWidget({ roomId }: { roomId: string }) {
  const { value } = useWatch(pkDataProvider(roomId))
  // Falsy for another kind of PK as well as for no PK, so either case empties the list below and
  // starts the exit animation.
  const pk = pkDataProvider(roomId).pkType === 'double' && value?.pkInfo
  // The key is the PK's ID, so new scores update the existing panel, while a different PK gets its
  // own element and entry animation.
  const panels = useMemo(() => (pk ? [{ key: pk.pkId, pk }] : []), [pk])
  // The 250 ms must match `duration-250`, or the panel would be removed before or after its
  // collapse ends. The full height of 108 is the section's 100 plus its offset of 8.
  return useExitAnimation(panels, 250).map(({ key, pk, leaving }) => (
    <div
      key={key}
      className={`shrink-0 overflow-clip transition-[height] duration-250 starting:h-0 ${leaving ? 'h-0' : 'h-108'}`}
    >
      <Panel roomId={roomId} pk={pk} />
    </div>
  ))
}

/**
 * Shows the two participants of a PK, their scores and the time left. Red is always on the left and blue on the right,
 * also in right-to-left languages.
 */
function Panel({ roomId, pk: { pkMap, countdown } }: { roomId: string; pk: PkInfoModel }) {
  // Either side can be undefined. Its score then counts as 0: with 300 for red and no blue side,
  // the bar's share is 1, clamped to 0.9.
  const [red, blue] = [sideOf(pkMap, RED), sideOf(pkMap, BLUE)]
  return (
    <section dir="ltr" aria-label="PK" className="relative top-8 flex h-100 flex-col items-center">
      <VomoEffectPlayer src="assets/animations/double_pk_bg.pag" loop className="absolute inset-0">
        <i className="block size-full bg-[linear-gradient(104deg,#5f0627,#b51f50_50%,#2c66c6_50%,#1a1470)]" />
      </VomoEffectPlayer>
      <Head side={red} color="red" className="start-16" />
      <Head side={blue} color="blue" className="end-16 flex-row-reverse" />
      <VomoPKCountDownWidget deadline={countdown} className="relative mt-8 h-20 w-87 sp-12" />
      <VomoPkProgressWidget
        red={red?.pkScore ?? 0}
        blue={blue?.pkScore ?? 0}
        className="mt-26 w-[calc(100%-50px)]"
        isAnimated
      />
      <div className="relative mt-7 flex h-20 w-[calc(100%-50px)] items-center justify-between">
        <Givers givers={red?.contributorList} color="red" />
        <TurnOffButton roomId={roomId} className="h-18 min-w-52 bg-black/50 px-6 text-white/90 sp-10" />
        <Givers givers={blue?.contributorList} color="blue" />
      </div>
    </section>
  )
}

interface HeadProps {
  side: PkUserModel | undefined
  color: Color
  className: string
}

/**
 * The blue head is reversed by its `className`, which puts both avatars on the outer edges. `bdi`
 * keeps a right-to-left name from disturbing the text around it.
 */
const Head = ({ side, color, className }: HeadProps) => (
  <div className={`absolute top-0 flex items-center gap-4 ${className}`}>
    <PkUserAvatar user={side?.userInfo} size={48} className={colors[color].avatar} canOpen />
    <bdi className="max-w-50 truncate text-white sp-12">{side?.userInfo.nick}</bdi>
  </div>
)

/**
 * The list is used in the order given, without sorting, so the top giver must come first. A null
 * or short list leaves seat images in the remaining places.
 */
interface GiversProps {
  givers: readonly BaseUserInfo[] | null | undefined
  color: Color
}

/** The three users who gave most to one participant. The top giver is next to the edge of the screen. */
const Givers = ({ givers, color }: GiversProps) => (
  <div className={`flex w-68 justify-between ${color === 'blue' ? 'flex-row-reverse' : ''}`}>
    {[0, 1, 2].map((i) =>
      givers?.[i] ? (
        <NetworkImageWidget
          key={i}
          src={givers[i].avatar}
          size={20}
          className={`rounded-full border ${colors[color].giver}`}
        />
      ) : (
        <AssetGenImage key={i} src={colors[color].seat} className="size-20" />
      ),
    )}
  </div>
)
