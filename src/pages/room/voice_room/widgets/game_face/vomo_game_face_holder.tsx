import { useEffect, useState } from 'react'
import type { FaceModel } from '#/model/room/face'
import { faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { gameFaceResourceProvider } from '#/services/room_manager/mic_area/game_face_resource'
import {
  luckyDigitState,
  roomGameFaceStateProvider,
  stagesOf,
} from '#/services/room_manager/mic_area/room_game_face_state'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { units } from '#/styles/units'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { CheckedImage } from '#/widgets/pictures/checked_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Props {
  /** ID of the chat message that contains the face. */
  id: string
  face: FaceModel
}

/**
 * Plays a small game that was sent as a face, such as rock-paper-scissors, and then shows its result. The game plays
 * only once per message, even if several views show it.
 */
export function VomoGameFaceHolder({ id, face }: Props) {
  const resource = gameFaceResourceProvider(face.dynamicPic)
  const { value: files, error } = useWatch(resource)
  const isAuditing = deviceDataProvider().state?.isVersionAuditing
  useEffect(() => resource.retry(), [resource])
  if (isAuditing || error) return <Replacement id={id} face={face} />
  const Player = face.isLuckyNumber ? GameFaceLuckNumPlayer : players[face.type]
  return (
    <div className={`relative flex h-60 items-center justify-center ${face.isLuckyNumber ? 'w-120' : 'w-60'}`}>
      {files && Player ? (
        <Player id={id} result={face.ext ?? ''} files={files} />
      ) : (
        <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className="size-40" />
      )}
    </div>
  )
}

/**
 * A still picture in place of a game that can't be loaded, or is hidden during an app review. Marks the game as played,
 * since the seat shows its next face only after that.
 */
function Replacement({ id, face }: Props) {
  const { value: groups } = useWatch(faceListDataProProvider())
  useEffect(() => stagesOf(face, id).forEach((stage) => stage.ok()), [face, id])
  return <VomoCustomLoaderNetworkImage src={groups?.[0]?.expressionInfoDTOS?.at(-1)?.staticPic} size={60} />
}

interface PlayerProps {
  id: string
  result: string
  files: ReadonlyMap<string, string>
}

const NO_PICTURE = 'assets/images/none_image.webp'

const Picture = ({ src = NO_PICTURE, className }: { src: string | undefined; className: string }) => (
  <CheckedImage src={src} fallback={NO_PICTURE} className={`object-contain ${className}`} />
)

const hands: Readonly<Record<string, string>> = { r: 'rock.webp', p: 'paper.webp' }

/** Rock, paper, scissors: a shaking hand, and then the result. */
function VomoGameFaceRPSPlayer({ id, result, files }: PlayerProps) {
  const played = roomGameFaceStateProvider(id)
  return useWatch(played) ? (
    <Picture src={files.get(hands[result] ?? 'scissors.webp')} className="size-60" />
  ) : (
    <VomoEffectPlayer src={files.get('animation.pag') ?? ''} className="size-60" onComplete={() => played.ok()} />
  )
}

/** A small game that picks a random sticker: first an animation, then the sticker alone. */
function VomoGameFaceStickerPlayer({ id, result, files }: PlayerProps) {
  const played = roomGameFaceStateProvider(id)
  const isPlayed = useWatch(played)
  return (
    <>
      {result && <Picture src={files.get(`sticker_${result}.png`)} className="size-60" />}
      {!isPlayed && (
        <VomoEffectPlayer
          src={files.get('sticker_animation.svga') ?? ''}
          fit="contain"
          className="absolute inset-0"
          onComplete={() => played.ok()}
        />
      )}
    </>
  )
}

const players: Readonly<Record<number, typeof VomoGameFaceRPSPlayer>> = {
  2: VomoGameFaceRPSPlayer,
  3: VomoGameFaceStickerPlayer,
}

/** The three digits of a lucky number: distance from the left in units, and milliseconds until each one appears. */
const reels = [
  { digit: 1, left: 14.25, time: 1333 },
  { digit: 2, left: 42.5, time: 1666 },
  { digit: 3, left: 70.75, time: 2000 },
] as const

/** A small game that picks a lucky number: three reels that stop one after the other. */
function GameFaceLuckNumPlayer({ id, result, files }: PlayerProps) {
  const played = roomGameFaceStateProvider(id)
  const [wasPlayed] = useState(() => played.state)
  useEffect(() => {
    for (const { digit, time } of reels) luckyDigitState(digit, id).delayOK(time)
  }, [id])
  return (
    <>
      <VomoEffectPlayer
        src={files.get('animation.pag') ?? ''}
        rests={wasPlayed ? 'first' : 'last'}
        className="absolute inset-0"
        onComplete={() => played.ok()}
      />
      {reels.map(({ digit, left }) => {
        const sign = result[digit - 1]
        return sign && <Digit key={digit} id={id} digit={digit} left={left} picture={files.get(`${sign}.webp`)} />
      })}
    </>
  )
}

interface DigitProps {
  id: string
  digit: 1 | 2 | 3
  left: number
  picture: string | undefined
}

const Digit = ({ id, digit, left, picture }: DigitProps) =>
  useWatch(luckyDigitState(digit, id)) && (
    <span className="absolute flex justify-center" style={{ left: units(left), top: units(18.5), width: units(26.5) }}>
      <Picture src={picture} className="h-[calc(28.25*var(--w))]" />
    </span>
  )
