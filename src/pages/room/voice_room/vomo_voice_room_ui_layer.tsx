import { Boundary } from '#/overlay/boundary'
import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { useWatch } from '#/state/use_state_object'
import { RoomBindPhoneTips } from '#/widgets/room_bind_phone_tips'
import { VomoVoiceRoomBannerLayer } from './widgets/banner/vomo_voice_room_banner_layer'
import { VomoBottomBar } from './widgets/bottom_bar/vomo_bottom_bar'
import { VomoChatArea } from './widgets/chat_area/vomo_chat_area'
import { SoundHint } from './widgets/mic_area/sound_hint'
import { VomoMicAreaWidget } from './widgets/mic_area/vomo_mic_area'
import { VomoTitleArea } from './widgets/title_area/vomo_title_area'
import { VomoVoiceRoomRankEntry } from './widgets/title_area/vomo_voice_room_rank_entry'

const VomoDoublePKWidget = lazyPage(async () => (await import('./widgets/pk/vomo_double_pk_widget')).VomoDoublePKWidget)

/**
 * The controls of the room, from top to bottom. The chat fills the remaining height. On short screens it keeps a
 * minimum height, and the seats scroll instead.
 */
export function VomoVoiceRoomUILayer({ roomId }: { roomId: string }) {
  // The open chat sheet shows the same messages higher up, so they are hidden here.
  const isWriting = useWatch(overlay, ({ dialogs }) => dialogs.some(({ tag }) => tag === 'ChatDialog'))
  return (
    <div className="absolute inset-0 flex flex-col pt-safe pb-safe">
      <Boundary>
        <VomoTitleArea roomId={roomId} />
      </Boundary>
      <Boundary>
        <VomoVoiceRoomRankEntry roomId={roomId} />
      </Boundary>
      <Boundary>
        <VomoDoublePKWidget roomId={roomId} />
      </Boundary>
      <Boundary>
        <VomoMicAreaWidget roomId={roomId} />
      </Boundary>
      <SoundHint />
      <div
        className={`relative min-h-0 shrink-0 grow basis-120 transition-opacity duration-200 ${isWriting ? 'opacity-0' : ''}`}
      >
        <VomoChatArea roomId={roomId} showClearButton />
        <Boundary>
          <VomoVoiceRoomBannerLayer roomId={roomId} />
        </Boundary>
      </div>
      <Boundary>
        <VomoBottomBar roomId={roomId} />
      </Boundary>
      <Boundary>
        <div className="pointer-events-none absolute inset-x-0 bottom-60 mx-auto w-314 pb-safe">
          <RoomBindPhoneTips />
        </div>
      </Boundary>
    </div>
  )
}
