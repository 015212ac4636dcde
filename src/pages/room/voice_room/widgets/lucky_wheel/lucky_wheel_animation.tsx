import { type RefObject, useEffect, useRef, useState } from 'react'
import type { LuckyWheelResult, LuckyWheelUserInfo } from '#/model/room/lucky'
import { isRoomOnScreen } from '#/services/room_manager/is_in_room'
import { roomLuckyWheelProvider, WheelStatus } from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { units } from '#/styles/units'
import { isMotionReduced } from '#/utils/motion'
import { serverNow } from '#/utils/server_clock'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { showWheelResult } from './luck_wheel_show_result_widget'

interface Props {
  roomId: string
  wheel: LuckyWheelResult
}
const layer = 'pointer-events-none absolute inset-0 size-full'

/** The lucky wheel. The server decides which player is out, and when; this only animates it. */
export function LuckyWheelAnimation({ roomId, wheel }: Props) {
  const players = wheel.participantsInfos ?? []
  const disc = useRef<HTMLDivElement>(null)
  useSpin(disc, wheel)
  return (
    <div className="relative isolate size-300 shrink-0">
      <AssetGenImage src="assets/images/lucky_wheel_base_down.webp" className={layer} />
      <div ref={disc} className={`${layer} ${players.length === 1 ? '-rotate-90' : ''}`}>
        <CustomPieChart players={players} />
      </div>
      <AssetGenImage src="assets/images/lucky_wheel_base_top.webp" className={layer} />
      <Lights />
      <AssetGenImage src="assets/images/lucky_wheel_base_Star.webp" className="absolute inset-80 size-140" />
      <div className="absolute inset-0 m-auto flex size-140 items-center justify-center text-center font-bold text-[#d74304] sp-20">
        <WheelCenter roomId={roomId} wheel={wheel} players={players} />
      </div>
    </div>
  )
}

/** Duration of a spin in milliseconds. */
const SPIN_DURATION = 3000
/**
 * Milliseconds for which a result can still be shown after the wheel should have stopped. Later, for example if the
 * application was in the background, it is skipped.
 */
const MAX_DELAY = 4000

/** Returns the player who will be out next, by the times that the server has set. Undefined if no time is set. */
const nextPlayerOut = (players: readonly LuckyWheelUserInfo[]) =>
  players
    .filter(({ disuseTimestamp }) => disuseTimestamp)
    .toSorted((a, b) => a.disuseTimestamp! - b.disuseTimestamp!)[0]

/**
 * Spins the disc so that it stops at the server's time, with the next player who is out at the top. So all phones show
 * the same. Then shows who is out or has won.
 */
function useSpin(disc: RefObject<HTMLDivElement | null>, wheel: LuckyWheelResult) {
  const players = wheel.participantsInfos ?? []
  const next = wheel.wheelStatus === WheelStatus.running ? nextPlayerOut(players) : undefined
  const time = next?.disuseTimestamp ?? 0
  useEffect(() => {
    const left = time - serverNow()
    if (!next || left < 0) return
    const slice = 360 / players.length
    const landing = 2 * 360 + 90 + slice / 2 - players.indexOf(next) * slice
    const duration = isMotionReduced() ? 1 : SPIN_DURATION
    const spin = disc.current!.animate(
      { rotate: ['0deg', `${landing}deg`] },
      { duration, delay: left - duration, easing: 'ease-in-out', fill: 'both' },
    )
    void spin.finished.then(() => {
      if (!disc.current || !isRoomOnScreen() || serverNow() > time + MAX_DELAY) return
      const winner = players.length < 3 && (players.find((player) => player !== next) ?? next)
      showWheelResult(winner || next, winner ? (wheel.commissionFee ?? 0) : undefined)
    })
  }, [next?.uid, time])
}

const colors = ['transparent', '#6718cf4d', '#ff67d14d']

/** The disc, with a slice and an avatar for each player. */
function CustomPieChart({ players }: { players: readonly LuckyWheelUserInfo[] }) {
  const slice = 360 / players.length
  const slices = players.map((_, i) => {
    const color = i % 3 === 0 && i === players.length - 1 ? colors[1] : colors[i % 3]
    return `${color} ${i * slice}deg ${(i + 1) * slice}deg`
  })
  return (
    <div className="size-full rounded-full" style={{ background: `conic-gradient(from -90deg, ${slices})` }}>
      {players.map(({ uid, avatar }, i) => {
        const angle = ((180 + (i - 0.5) * slice) * Math.PI) / 180
        return (
          <span
            key={uid}
            className={`absolute ${players.length === 1 ? 'rotate-90' : ''}`}
            style={{ left: units(130 + 100 * Math.cos(angle)), top: units(130 + 100 * Math.sin(angle)) }}
          >
            <VomoAvatarWidget avatar={avatar} size={40} />
          </span>
        )
      })}
    </div>
  )
}

/** Lamps around the wheel: two pictures that alternate every second. */
function Lights() {
  const [isOdd, setOdd] = useState(false)
  useEffect(() => {
    const timer = setInterval(() => setOdd((isOdd) => !isOdd), 1000)
    return () => clearInterval(timer)
  }, [])
  return (
    <AssetGenImage
      src={isOdd ? 'assets/images/luckyWheellight1.webp' : 'assets/images/luckyWheellight.webp'}
      className={layer}
    />
  )
}

/**
 * The middle of the wheel: "Start" for the user who created it, "Join" or "Waiting" for others. After the start, the
 * countdown to the first spin.
 */
function WheelCenter({ roomId, wheel, players }: Props & { players: readonly LuckyWheelUserInfo[] }) {
  const me = authenticationUIDProvider().value
  if (wheel.wheelStatus === WheelStatus.running) {
    const isFirst = wheel.totalParticipateNumber === players.length
    return isFirst && <SecondsToSpin time={nextPlayerOut(players)?.disuseTimestamp ?? 0} />
  }
  if (wheel.wheelStatus !== WheelStatus.open) return null
  const button = 'size-100 rounded-full'
  if (wheel.uid === me)
    return (
      <button
        ref={ignoreStrayTaps}
        className={button}
        onClick={() => void roomLuckyWheelProvider(roomId).starLuckyWheel()}
      >
        {tr('Start')}
      </button>
    )
  if (players.some(({ uid }) => uid === me))
    return (
      <p className="relative isolate flex h-50 w-180 shrink-0 items-center justify-center">
        <AssetGenImage src="assets/images/lucky_wheel_base_waitting.webp" className="absolute inset-0 -z-1 size-full" />
        <span className="bg-linear-to-b from-[#f9fc86] to-[#ffd130] bg-clip-text text-transparent">
          {tr('Waiting')}
        </span>
      </p>
    )
  if (wheel.participatingNumber === wheel.canParticipateNumber) return null
  return (
    <button
      key={wheel.id} // the next wheel may cost more, so its button is a new one
      ref={ignoreStrayTaps}
      className={button}
      onClick={() => void roomLuckyWheelProvider(roomId).joinLuckyWheel()}
    >
      {tr('Join')}
    </button>
  )
}

const SecondsToSpin = ({ time }: { time: number }) => useSecondsLeft(time - SPIN_DURATION - 1000) || null
