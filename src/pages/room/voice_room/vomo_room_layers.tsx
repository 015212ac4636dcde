import type { ComponentType } from 'react'
import { Boundary } from '#/overlay/boundary'
import { lazyPage } from '#/router/lazy_page'

type Layer = ComponentType<{ roomId: string }>
const later = (fetch: () => Promise<Layer>) => lazyPage(fetch)

/**
 * Effects and panels above the room's controls, from bottom to top. Taps go through them, except on elements with
 * `pointer-events-auto`.
 */
const layers: readonly Layer[] = [
  later(async () => (await import('./widgets/announcement/vomo_room_announcement_layer')).VomoRoomAnnouncementLayer),
  later(async () => (await import('./widgets/pk/vomo_pk_result_layer')).VomoPKResultLayer),
  later(async () => (await import('./widgets/pk/vomo_multi_pk_layer')).VomoMultiPKLayer),
  later(async () => (await import('./widgets/gift_effect/vomo_gift_bullet_layer')).VomoGiftBulletLayer),
  later(async () => (await import('./widgets/gift_effect/vomo_all_room_gift_effect_layer')).VomoAllRoomGiftEffectLayer),
  later(async () => (await import('./widgets/enter/vomo_voice_room_enter_layer')).VomoVoiceRoomEnterLayer),
  later(async () => (await import('./widgets/gift_effect/vomo_voice_room_vehicle_layer')).VomoVoiceRoomVehicleLayer),
  later(async () => (await import('./widgets/gift_effect/lucky_gift_overlay')).LuckyGiftOverlay),
  later(async () => (await import('./widgets/gift_effect/lucky_num_overlay')).LuckyNumOverlay),
  later(async () => (await import('./widgets/gift_flowing/vomo_gift_flowing_layer')).VomoGiftFlowingLayer),
  later(async () => (await import('./widgets/mic_area/game_award_layer')).GameAwardLayer),
  later(async () => (await import('./widgets/gift_effect/vomo_voice_room_gift_layer')).VomoVoiceRoomGiftLayer),
  later(async () => (await import('./widgets/pk/vomo_pk_winner_layer')).VomoPKWinnerLayer),
  later(async () => (await import('./widgets/gift_barrage/vomo_gift_barrage_layer')).VomoGiftBarrageLayer),
  later(async () => (await import('./widgets/music/vomo_room_music_player_widget')).VomoRoomMusicPlayerWidget),
  later(async () => (await import('./widgets/rocket/vomo_rocket_game_layer')).VomoRocketGameLayer),
  later(async () => (await import('./widgets/lucky_wheel/vomo_lucky_wheel_layer')).VomoLuckyWheelLayer),
  later(async () => (await import('./widgets/combo/vomo_voice_room_combo_button_layer')).VomoVoiceRoomComboButtonLayer),
]

export const VomoRoomLayers: Layer = ({ roomId }) =>
  layers.map((Layer, i) => (
    <div key={i} className="pointer-events-none absolute inset-0">
      <Boundary>
        <Layer roomId={roomId} />
      </Boundary>
    </div>
  ))
