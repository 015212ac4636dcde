/*
 * Shows how a PK ended, with one layout for exactly two participants and another for any other
 * number. Both put their content into the same frame, which adds the background, the title picture
 * and the close button. They rely on the order of the participants: the first entry is taken as
 * the winner or as the highest score. Without any points, each layout shows a line saying that
 * nobody won.
 */
import type { ReactNode } from 'react'
import { formatRank } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import type { PkUserModel } from '#/model/room/room_push'
import { BLUE, RED, sideOf } from '#/services/room_manager/pk/pk_data'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { PkUserAvatar } from './pk_user_avatar'
import { VomoPkProgressWidget } from './vomo_pk_progress_widget'
import { VomoPkScoreWidget } from './vomo_pk_score_widget'

interface Props {
  /** The participants, ordered by score with the highest first. */
  sides: readonly PkUserModel[]
  close: () => void
}

/**
 * The result of a PK (a contest for gifts), for two or more participants. If nobody has scored, it says that there is
 * no winner.
 */
export const PkResult = (props: Props) =>
  props.sides.length === 2 ? <VomoDoublePkResultWidget {...props} /> : <VomoMultiPkResultWidget {...props} />

function VomoDoublePkResultWidget({ sides, close }: Props) {
  // Places go by colour and not by score, so red stays on the left even when blue is first in
  // sides. A side that isn't found is undefined, and its figure then has no user.
  const [red, blue] = [sideOf(sides, RED), sideOf(sides, BLUE)]
  // True only if both sides were found and at least one point was scored: 30 and 0 give 30, which
  // counts, while 0 and 0 don't. It also tells TypeScript that red and blue are defined in the
  // branch with the scores. Without a win, both avatars get undefined and so a plain border.
  const isWon = red && blue && red.pkScore + blue.pkScore > 0
  return (
    <Frame close={close} background="assets/images/double_pk_result_bg.webp" className="h-215">
      <div dir="ltr" className="flex justify-between px-40">
        {[red, blue].map((side, i) => (
          <figure key={i} className="flex w-64 flex-col items-center gap-8">
            <PkUserAvatar
              user={side?.userInfo}
              size={64}
              isWinner={isWon ? side === sides[0] : undefined}
              className="border-2 border-white"
              canOpen
            />
            <figcaption dir="auto" className="h-18 max-w-full truncate sp-12">
              {side?.userInfo.nick}
            </figcaption>
          </figure>
        ))}
      </div>
      {isWon ? (
        <div dir="ltr" className="mx-auto mt-12 w-247">
          <VomoPkProgressWidget red={red.pkScore} blue={blue.pkScore} className="w-full" />
          <p className="mt-8 flex justify-between font-semibold sp-14">
            <span>{formatRank(red.pkScore)}</span>
            <span>{formatRank(blue.pkScore)}</span>
          </p>
        </div>
      ) : (
        <>
          <p dir="ltr" className="flex justify-between px-56 pt-4 font-medium text-black sp-12">
            <span className="w-32 rounded-full bg-[#ff9bd9] text-center">0</span>
            <span className="w-32 rounded-full bg-[#9fd0ff] text-center">0</span>
          </p>
          <NoWinner>{tr('No one wins in this PK')}</NoWinner>
        </>
      )}
    </Frame>
  )
}

function VomoMultiPkResultWidget({ sides, close }: Props) {
  // The first entry has the highest score, so it is the maximum for every row: with 80, 50 and 0,
  // each row gets 80. If it is 0, nobody has scored. There must be at least one participant, as
  // reading the score of a missing first entry throws.
  const best = sides[0]!.pkScore
  return (
    <Frame
      close={close}
      background="assets/images/pk_multiplayer_max_bg.webp"
      className={sides.length > 3 ? 'h-340' : 'h-281'}
    >
      <ol className="min-h-0 grow overflow-y-auto">
        {sides.map((side, i) => (
          <VomoPkScoreWidget key={side.userInfo.uid} side={side} rank={i + 1} maxScore={best} />
        ))}
      </ol>
      {best === 0 && <NoWinner>{tr('No one win in this PK')}</NoWinner>}
    </Frame>
  )
}

interface FrameProps {
  close: () => void
  background: AssetImage
  className: string
  children: ReactNode
}

/**
 * The isolate class gives the frame its own stacking order, so the background with its negative
 * z-index lies behind the content but not behind whatever is under the frame. The title picture
 * ignores taps, since it hangs over the upper edge and would otherwise catch them. The close
 * button comes after the children and is drawn above them.
 */
const Frame = ({ close, background, className, children }: FrameProps) => (
  <section
    aria-label="PK"
    className={`pointer-events-auto relative isolate flex w-311 flex-col pt-52 pb-12 text-white ${className}`}
  >
    <AssetGenImage src={background} className="absolute inset-0 -z-1 size-full" />
    <AssetGenImage
      src="assets/images/pk_title_icon.webp"
      className="pointer-events-none absolute -top-45 left-1/2 h-90 w-212 max-w-none -translate-x-1/2"
    />
    {children}
    <VomoIconButton
      icon="assets/images/ic_pk_result_close.webp"
      label={tr('Close')}
      className="absolute end-10 top-10 size-24"
      onClick={close}
    />
  </section>
)

const NoWinner = ({ children }: { children: ReactNode }) => (
  <p className="mt-12 bg-linear-to-r from-transparent via-black/50 to-transparent py-8 text-center sp-14">{children}</p>
)
