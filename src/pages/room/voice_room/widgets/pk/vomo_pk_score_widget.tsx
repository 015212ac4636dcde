import type { ReactNode } from 'react'
import { formatRank } from '#/extension/ex_int'
import type { PkUserModel } from '#/model/room/room_push'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { PkUserAvatar } from './pk_user_avatar'

interface Props {
  side: PkUserModel
  /** The participant's rank, starting from 1. */
  rank: number
  /** Score of the leader, whose bar is full. */
  maxScore: number
  /**
   * A button to send the participant a gift, given only while the PK is running. Without it, this row is marked as the
   * winner's if `rank` is 1 and the score isn't 0.
   */
  pickButton?: ReactNode
}

/** A row for one participant in a PK with more than two. */
export function VomoPkScoreWidget({ side: { userInfo, pkScore }, rank, maxScore, pickButton }: Props) {
  const isWinner = !pickButton && pkScore !== 0 && rank === 1
  return (
    <li
      className={`flex h-53 items-center gap-10 px-16 text-white ${isWinner ? 'bg-linear-to-l from-[#ffc53d]/60 to-transparent rtl:bg-linear-to-r' : ''}`}
    >
      <span className="w-14 shrink-0 text-center font-semibold sp-14">{rank}</span>
      <PkUserAvatar user={userInfo} size={32} isWinner={isWinner || undefined} canOpen />
      <div className="min-w-0 grow">
        <div dir="ltr" className="h-6 max-w-196 overflow-clip rounded-full bg-white/15">
          <div
            className="relative h-full overflow-clip rounded-full bg-linear-to-b from-[#5511db] to-[#479cff] transition-[width] duration-300"
            style={{ width: `${maxScore > 0 ? Math.min(100, (pkScore / maxScore) * 100) : 0}%` }}
          >
            {pickButton && <VomoEffectPlayer src="assets/animations/multi_pk_progress.pag" loop />}
          </div>
        </div>
        <p className="mt-3 sp-12">{formatRank(pkScore)}</p>
      </div>
      {pickButton}
      {isWinner && <VomoEffectPlayer src="assets/animations/multi_pk_win.pag" loop className="size-48 shrink-0" />}
    </li>
  )
}
