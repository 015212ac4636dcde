/*
 * Draws a PK with several participants in two sizes, a full panel and a compact window, both
 * inside one shared frame. The PK comes in as a prop, and both views take its participants in the
 * order given, so ranks follow from list positions. The full panel also reaches outward: picking a
 * participant opens the gift panel for that user, and minimizing calls the room's PK provider,
 * whose state decides which view is mounted. The frame takes its size, title and animation from a
 * table of looks.
 */
import type { ReactNode } from 'react'
import { formatRank } from '#/extension/ex_int'
import type { PkInfoModel } from '#/model/room/room_push'
import { pkDataProvider } from '#/services/room_manager/pk/pk_data'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { PkUserAvatar } from './pk_user_avatar'
import { TurnOffButton } from './turn_off_button'
import { VomoPKCountDownWidget } from './vomo_pk_count_down_widget'
import { VomoPkScoreWidget } from './vomo_pk_score_widget'

interface Props {
  roomId: string
  pk: PkInfoModel
}

/** The large panel of a PK with more than two participants, ordered by score. */
export function VomoMultiPKWidget({ roomId, pk: { pkMap, countdown } }: Props) {
  // `pkMap` must already be sorted by descending score, since nothing here sorts it: the index
  // gives the rank, and the first entry gives the score of a full bar. Scores of 200 and 50 give
  // ranks 1 and 2 and bars of 100% and 25%. Reading `pkMap[0]` is possible only inside the loop,
  // so an empty list is never indexed. Passing `pickButton` also keeps the rows from being marked
  // as the winner's.
  return (
    <VomoPkBackground form={pkMap.length > 3 ? 'high' : 'low'}>
      <VomoPKCountDownWidget
        deadline={countdown}
        className="mx-auto h-24 w-79 font-semibold sp-12"
        background="assets/images/pk_max_countdown.webp"
      />
      <ol className="mt-6 min-h-0 grow overflow-y-auto">
        {pkMap.map((side, i) => (
          <VomoPkScoreWidget
            key={side.userInfo.uid}
            side={side}
            rank={i + 1}
            maxScore={pkMap[0]!.pkScore}
            pickButton={
              <VomoPictureButton
                picture="assets/images/pk_on_btn_pick.webp"
                className="reach h-24 min-w-48 px-8 sp-12"
                onClick={() => showGiftPanel({ roomId, uid: side.userInfo.uid })}
              >
                {tr('Pick')}
              </VomoPictureButton>
            }
          />
        ))}
      </ol>
      <TurnOffButton
        roomId={roomId}
        className="mx-auto mt-8 h-28 min-w-96 shrink-0 bg-white/20 px-16 text-white sp-12"
      />
      <VomoIconButton
        icon="assets/images/pk_minimize_btn_icon.webp"
        label={tr('Minimize')}
        className="absolute top-10 right-10 size-28"
        matchTextDirection
        onClick={() => pkDataProvider(roomId).onMini()}
      />
    </VomoPkBackground>
  )
}

/** The small window of a PK with more than two participants. Shows the three with the highest scores. */
export const MiniMultiPK = ({ pk: { pkMap, countdown } }: Pick<Props, 'pk'>) => (
  <VomoPkBackground form="mini">
    <ol className="w-full grow px-12">
      {pkMap.slice(0, 3).map(({ userInfo, pkScore }, i) => (
        <li key={userInfo.uid} className="flex h-34 items-center gap-8 text-white sp-12">
          <b className="w-8">{i + 1}</b>
          <PkUserAvatar user={userInfo} size={24} />
          {formatRank(pkScore)}
        </li>
      ))}
    </ol>
    <VomoPKCountDownWidget
      deadline={countdown}
      className="mx-auto h-20 w-59 font-semibold sp-10"
      background="assets/images/pk_min_countdown.webp"
    />
  </VomoPkBackground>
)

/**
 * Parts common to `low` and `high`, spread into both below. `as const` keeps the asset paths as
 * literal types instead of plain strings. The vertical scales follow from the panel heights: 318 ×
 * 0.915 is about 291, and 318 × 1.085 is about 345, so a new height needs a new scale.
 */
const full = {
  film: 'assets/animations/multi_pk_bg.pag',
  title: 'assets/images/pk_title_icon.webp',
  titleSize: '-top-43 h-90 w-212',
} as const
/**
 * Looks of the panel: `low` for three participants, `high` for more, `mini` for the small window. `low` and `high` have
 * the same background animation, which is 318 units high and scaled to fit.
 */
const forms = {
  low: { ...full, size: 'h-291 w-311 pt-50 pb-12', filmSize: 'h-318 scale-y-[0.915]' },
  high: { ...full, size: 'h-345 w-311 pt-50 pb-12', filmSize: 'h-318 scale-y-[1.085]' },
  mini: {
    film: 'assets/animations/multi_pk_min_bg.pag',
    title: 'assets/images/pk_mini_title_icon.webp',
    titleSize: '-top-22 h-45 w-106',
    size: 'h-163 w-120 pt-24 pb-8',
    filmSize: 'h-full',
  },
} as const

/** The frame around a PK with more than two participants: an animated background, and a title across the upper edge. */
function VomoPkBackground({ form, children }: { form: keyof typeof forms; children: ReactNode }) {
  const { film, title, titleSize, size, filmSize } = forms[form]
  // `isolate` confines the background's negative z-index to this section, so it lies behind the
  // content but not behind the page. The title overlaps the content area, hence the top padding:
  // in the large forms it reaches 90 − 43 = 47 units down, within the padding of 50, and in the
  // mini form 45 − 22 = 23, within 24. It ignores pointer events, so taps there reach what lies
  // beneath.
  return (
    <section aria-label="PK" className={`relative isolate flex flex-col ${size}`}>
      <VomoEffectPlayer src={film} loop className={`absolute inset-x-0 top-0 -z-1 origin-top ${filmSize}`}>
        <AssetGenImage src="assets/images/pk_multiplayer_max_bg.webp" className="size-full" />
      </VomoEffectPlayer>
      <AssetGenImage
        src={title}
        className={`pointer-events-none absolute left-1/2 max-w-none -translate-x-1/2 ${titleSize}`}
      />
      {children}
    </section>
  )
}
