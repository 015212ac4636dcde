/*
 * Searches for a match while avatars of other users grow and shrink at random spots, and lays the
 * result over them once it is found. An effect starts `search`, which calls `find` and decides
 * from the error whether to try again. `find` needs the position first, then requests the avatars
 * and the match side by side. The avatars pass through `groups` to five slots, each of which runs
 * its own loop. The slots share `taken`, the latest spot of each slot, so that a new avatar can
 * avoid the others.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { DynamicMatchModel } from '#/model/dynamic/dynamic_list'
import { showPositionError } from '#/pages/main/sub_pages/dynamic/map/show_position_error'
import { PositionError, position } from '#/platform/position'
import { DynamicApi } from '#/services/api/dynamic_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { units } from '#/styles/units'
import { Logger } from '#/utils/logger/logger'
import { refusalMessage, showFailure } from '#/utils/report_failure'
import { wait } from '#/utils/wait'
import { retryWhileVisible } from '#/utils/watch_visibility'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { AVATAR_SIZE, generateRandomPosition, type Spot, splitIntoGroups } from './match_places'
import { VomoDynamicMatchResultPage } from './vomo_dynamic_match_result_page'

/**
 * Night lasts from 18:00 to 5:59, so hours 18 and 5 are night, while 6 and 17 are day.
 */
const isNightTime = (hour: number) => hour < 6 || hour >= 18
/**
 * `Math.round` turns the random number into 0 or 1 with equal chance, so the result is 1 or 2.
 */
const oneOrTwo = () => 1 + Math.round(Math.random())

/**
 * Page that searches for a match near the user: another user, a room or a post. Meanwhile, avatars of other users
 * appear and disappear.
 */
export function VomoDynamicMatchPage(_: { longitude: number; latitude: number }) {
  // The hour is read once, so the background doesn't switch while the page is open.
  const [isNight] = useState(() => isNightTime(new Date().getHours()))
  const [groups, setGroups] = useState<readonly (readonly string[])[]>(() => splitIntoGroups([]))
  const [match, setMatch] = useState<DynamicMatchModel>()
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const box = useRef<HTMLDivElement>(null)
  // Indexed by slot. An entry stays at 0, 0 until its slot asks for a first spot.
  const taken = useRef<Spot[]>(groups.map(() => ({ x: 0, y: 0 })))
  const nextSpot = (slot: number): Spot => {
    const { clientWidth, clientHeight } = box.current!
    // Converts the height of the box to units: 750 by 1624 pixels give 1624 * 375 / 750 = 812.
    // `taken` still holds the previous spot of this slot, so the next avatar also keeps away from
    // where the last one was.
    taken.current[slot] = generateRandomPosition(375, (clientHeight * 375) / clientWidth, taken.current)
    return taken.current[slot]!
  }
  const find = useEffectEvent(async () => {
    const here = await position.current()
    // Not awaited, and a failure is only logged, so that the search goes on without avatars.
    DynamicApi.userMatchAvatar(here).then((faces) => setGroups(splitIntoGroups(faces)), log)
    const found = await DynamicApi.mapMatch(here)
    // Holds the result back for 2 or 3 seconds after it has arrived, which leaves time for the
    // avatars.
    await wait(1000 + oneOrTwo() * 1000)
    setMatch(found)
  })
  useEffect(() => {
    const gone = new AbortController()
    /**
     * Searches for a match. Returns false after a temporary failure, which is retried. Returns true after a success,
     * but also if the phone's position isn't available or the server has refused the search.
     */
    const search = async () => {
      try {
        await find()
        return true
      } catch (error) {
        log(error)
        const hasNoPosition = error instanceof PositionError
        // Once the page is gone, a failure is still logged, but the user no longer gets a message
        // about it.
        if (!gone.signal.aborted) (hasNoPosition ? showPositionError : showFailure)(error)
        return hasNoPosition || refusalMessage(error) !== undefined
      }
    }
    // The first search runs at once. Only if it returns false does `retryWhileVisible` take over,
    // with the signal that the cleanup aborts.
    void search().then((isOver) => isOver || retryWhileVisible(box.current, gone.signal, search))
    return () => gone.abort()
  }, [])
  return (
    <div ref={box} className="relative isolate size-full overflow-clip bg-page">
      <AssetGenImage
        src={isNight ? 'assets/images/match_dark_bg.webp' : 'assets/images/match_light_bg.webp'}
        className="absolute inset-0 -z-1 size-full object-cover object-top"
      />
      {!match && (
        <div className="brightness-0 invert">
          <VomoSimpleAppBar noNeedBg />
        </div>
      )}
      {groups.map((faces, slot) => (
        <DynamicMatchAvatarWidget key={slot} faces={faces} nextSpot={() => nextSpot(slot)} />
      ))}
      <div className="absolute inset-x-0 top-291 mx-auto h-133 w-106">
        <AssetGenImage
          src={isNight ? 'assets/images/match_avatar_dark_bg.webp' : 'assets/images/match_avatar_light_bg.webp'}
          className="absolute inset-0 size-full"
        />
        <span className="absolute start-19 top-28">
          <VomoAvatarWidget avatar={me?.avatar} gender={me?.gender} frame={me?.avatarWidget} size={AVATAR_SIZE} />
        </span>
      </div>
      {match && <VomoDynamicMatchResultPage match={match} />}
    </div>
  )
}

const log = (error: unknown) => Logger.user('match_failed', 'The search for a match failed', error)

interface Props {
  faces: readonly string[]
  nextSpot: () => Spot
}

/** Shows the avatars in `faces` one after the other, in a loop. Each grows at a random position and shrinks again. */
function DynamicMatchAvatarWidget({ faces, nextSpot }: Props) {
  const [shown, setShown] = useState<{ face: string; spot: Spot }>()
  const view = useRef<HTMLSpanElement>(null)
  // The page passes a new `nextSpot` at each render. As an effect event it isn't a dependency, so
  // the loop restarts only when `faces` changes.
  const place = useEffectEvent(nextSpot)
  useEffect(() => {
    // Without faces there is nothing to loop over, and `% faces.length` would give NaN.
    if (!faces.length) return
    let isOver = false
    const show = async () => {
      for (let i = 0; !isOver; i = (i + 1) % faces.length) {
        setShown({ face: faces[i]!, spot: place() })
        const duration = oneOrTwo() * 2000
        // Runs for 2 or 4 seconds. `fill: 'both'` holds the scale at 0 after the end, so the
        // avatar is invisible while the next face and spot are set.
        const motion = view.current?.animate({ scale: [0, 1, 0] }, { duration, fill: 'both', easing: 'ease-in-out' })
        // Waiting for the animation sets the pace of the loop. `finished` rejects if the animation
        // is cancelled, which must not end the loop with an error.
        await (motion?.finished ?? wait(0)).catch(() => {})
      }
    }
    void show()
    return () => {
      // The loop checks this between two avatars, so a running animation isn't interrupted.
      isOver = true
    }
  }, [faces])
  return (
    <span
      ref={view}
      dir="ltr"
      className="absolute scale-0"
      style={{ left: units(shown?.spot.x), top: units(shown?.spot.y) }}
    >
      {shown && <VomoAvatarWidget avatar={shown.face} size={AVATAR_SIZE} />}
    </span>
  )
}
