import { type ReactNode, useEffect, useState } from 'react'
import type { GiftFlowingRenderData } from '#/services/room_manager/gift/gift_flowing_queue'
import {
  roomMicAreaStateControllerProvider,
  VomoGameMicAreaModelType,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { GiftFlowGradientStrokeText } from './gift_flow_gradient_stroke_text'
import { useCountUp } from './use_count_up'

const looks = {
  plain: { background: 'from-[#4941ff]', edge: 'border-[#dfdcff]', count: ['#5a0068', '#ffcc00', '#ff4d00'] },
  lucky: { background: 'from-[#008872]', edge: 'border-[#73a9be]', count: ['#00430f', '#eeff00', '#00bd0d'] },
} as const

interface Props {
  notice: GiftFlowingRenderData
}

/** A notice that a user sends gifts to others: the sender, the receiver, the gift and how many of them so far. */
export const VomoGiftFlowingWidget = ({ notice }: Props) =>
  notice.message.totalCoinCount > 0 ? (
    <LuckyGiftFlowBackground notice={notice} />
  ) : (
    <CommonGiftFlowBackground notice={notice} />
  )

const lookOf = ({ message }: GiftFlowingRenderData) => looks[message.isLuckyGift ? 'lucky' : 'plain']

function CommonGiftFlowBackground({ notice }: Props) {
  const { background, edge, count } = lookOf(notice)
  return (
    <div
      className={`relative ms-10 flex h-41 w-200 items-center rounded-s-full bg-linear-to-r from-60% to-transparent ps-5 rtl:bg-linear-to-l ${background}`}
    >
      <i
        className={`absolute inset-y-0 start-0 w-110 rounded-s-full border-[calc(1.5*var(--w))] border-e-0 [mask-image:linear-gradient(to_right,black,transparent)] rtl:[mask-image:linear-gradient(to_left,black,transparent)] ${edge}`}
      />
      <Content notice={notice} className="min-w-58 flex-1" colors={count} />
    </div>
  )
}

/**
 * The notice about a lucky gift that has won coins. A tap shows the game "Treasure" in place of the seats, for this
 * user only.
 */
const LuckyGiftFlowBackground = ({ notice }: Props) => (
  <button className="pointer-events-auto absolute start-0 -top-39 h-80 w-full" onClick={openGame}>
    <AssetGenImage
      src="assets/images/gift_flow_lucky_background.webp"
      matchTextDirection
      className="absolute start-0 top-0 h-80 w-350"
    />
    <span className="absolute inset-x-0 top-39 flex h-41 items-center ps-4">
      <Content notice={notice} className="w-75 shrink-0" colors={lookOf(notice).count} />
      <LuckyGiftFlowingWinCountWidget notice={notice} />
    </span>
  </button>
)

function openGame() {
  if (deviceDataProvider().state?.isVersionAuditing) return
  roomMicAreaStateControllerProvider().openFunctionGameAward({ lobbyType: VomoGameMicAreaModelType.gameMining })
}

type Colors = readonly [string, string, string]

interface ContentProps extends Props {
  /** Classes of the box with the names of sender and receiver. */
  className: string
  colors: Colors
}

function Content({ notice: { message, target }, className, colors }: ContentProps) {
  const { gift, totalGiftCount, userInfo } = message
  const [total, view] = useCountUp(totalGiftCount, 2)
  return (
    <>
      <VomoAvatarWidget avatar={userInfo.avatar} gender={userInfo.gender} frame={userInfo.avatarWidget} size={32} />
      <span className={`ms-5 text-start ${className}`}>
        <Line className="font-semibold sp-12">{userInfo.nick}</Line>
        <span className="flex gap-4 text-white/90 sp-10">
          <span className="text-white/60">{tr('to')}</span>
          <Line>{target}</Line>
        </span>
      </span>
      <VomoNetworkImage src={gift.icon} size={32} error={null} />
      <span ref={view} dir="ltr" className="flex w-60 items-end justify-center">
        <GiftFlowGradientStrokeText className="sp-14" colors={colors}>
          X
        </GiftFlowGradientStrokeText>
        <GiftFlowGradientStrokeText className={total > 999 ? 'sp-18' : 'sp-20'} colors={colors}>
          {total}
        </GiftFlowGradientStrokeText>
      </span>
    </>
  )
}

const Line = ({ className = '', children }: { className?: string; children: ReactNode }) => (
  <span dir="auto" className={`block truncate ${className}`}>
    {children}
  </span>
)

const coinColors: Colors = ['#941200', '#fef631', '#ffd900']

/** Shows the total of coins that the gift has won. Each new win also appears above it for a moment. */
function LuckyGiftFlowingWinCountWidget({ notice: { message, addCoinCount, time } }: Props) {
  const [total, view] = useCountUp(message.totalCoinCount, 3)
  const [burst, setBurst] = useState(0)
  const isWin = message.playWinGoldCount && addCoinCount > 0
  useEffect(() => {
    if (!isWin) return
    setBurst(time)
    const timer = setTimeout(() => setBurst(0), 900)
    return () => clearTimeout(timer)
  }, [isWin, time])
  return (
    <span className="relative flex h-40 w-134 items-center justify-center">
      {burst > 0 && (
        <span key={burst} className="absolute inset-x-5 -top-30 h-30">
          <AssetGenImage src="assets/images/lucky_gift_coins.webp" className="size-full object-contain" />
          <span
            className={`absolute start-70 top-2 font-medium text-[#fef631] transition duration-400 starting:scale-100 starting:opacity-100 scale-0 opacity-0 ${addCoinCount > 9999 ? 'sp-16' : 'sp-20'}`}
          >
            +{addCoinCount}
          </span>
        </span>
      )}
      <span ref={view}>
        <GiftFlowGradientStrokeText className="sp-18" colors={coinColors} outline={1.5}>
          +{total}
        </GiftFlowGradientStrokeText>
      </span>
    </span>
  )
}
