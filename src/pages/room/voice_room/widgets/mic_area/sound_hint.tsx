import { isSoundBlocked } from '#/services/room_manager/rtc/blocked_sound'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'

/** Asks for a tap while the browser refuses to play the voices of others. A tap anywhere is enough. */
export const SoundHint = () =>
  useWatch(isSoundBlocked) && (
    <div role="status" className="my-8 flex shrink-0 justify-center">
      <button className="rounded-full bg-linear-to-br from-[#dd441b] via-[#f06142] to-[#dd441b] px-20 py-8 text-white sp-14">
        {tr('Tap to hear the room')}
      </button>
    </div>
  )
