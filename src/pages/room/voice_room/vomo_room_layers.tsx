import type { ComponentType } from 'react'
import { Boundary } from '#/overlay/boundary'
import { lazyPage } from '#/router/lazy_page'

type Layer = ComponentType<{ roomId: string }>
const lazyLayer = (fetch: () => Promise<Layer>) => lazyPage(fetch)

/**
 * Effects and panels over the room's controls. Later ones cover earlier ones. Taps go through them, except on elements
 * with `pointer-events-auto`.
 */
const layers: readonly Layer[] = [
  lazyLayer(
    async () => (await import('./widgets/announcement/vomo_room_announcement_layer')).VomoRoomAnnouncementLayer,
  ),
  lazyLayer(async () => (await import('./widgets/pk/vomo_pk_result_layer')).VomoPKResultLayer),
  lazyLayer(async () => (await import('./widgets/pk/vomo_multi_pk_layer')).VomoMultiPKLayer),
  lazyLayer(async () => (await import('./widgets/gift_effect/vomo_gift_bullet_layer')).VomoGiftBulletLayer),
  lazyLayer(
    async () => (await import('./widgets/gift_effect/vomo_all_room_gift_effect_layer')).VomoAllRoomGiftEffectLayer,
  ),
  lazyLayer(async () => (await import('./widgets/enter/vomo_voice_room_enter_layer')).VomoVoiceRoomEnterLayer),
  lazyLayer(
    async () => (await import('./widgets/gift_effect/vomo_voice_room_vehicle_layer')).VomoVoiceRoomVehicleLayer,
  ),
  lazyLayer(async () => (await import('./widgets/gift_effect/lucky_gift_overlay')).LuckyGiftOverlay),
  lazyLayer(async () => (await import('./widgets/gift_effect/lucky_num_overlay')).LuckyNumOverlay),
  lazyLayer(async () => (await import('./widgets/gift_flowing/vomo_gift_flowing_layer')).VomoGiftFlowingLayer),
  lazyLayer(async () => (await import('./widgets/mic_area/game_award_layer')).GameAwardLayer),
  lazyLayer(async () => (await import('./widgets/gift_effect/vomo_voice_room_gift_layer')).VomoVoiceRoomGiftLayer),
  lazyLayer(async () => (await import('./widgets/pk/vomo_pk_winner_layer')).VomoPKWinnerLayer),
  lazyLayer(async () => (await import('./widgets/gift_barrage/vomo_gift_barrage_layer')).VomoGiftBarrageLayer),
  lazyLayer(async () => (await import('./widgets/music/vomo_room_music_player_widget')).VomoRoomMusicPlayerWidget),
  lazyLayer(async () => (await import('./widgets/rocket/vomo_rocket_game_layer')).VomoRocketGameLayer),
  lazyLayer(async () => (await import('./widgets/lucky_wheel/vomo_lucky_wheel_layer')).VomoLuckyWheelLayer),
  lazyLayer(
    async () => (await import('./widgets/combo/vomo_voice_room_combo_button_layer')).VomoVoiceRoomComboButtonLayer,
  ),
]

export const VomoRoomLayers: Layer = ({ roomId }) =>
  layers.map((Layer, i) => (
    <div key={i} className="pointer-events-none absolute inset-0">
      <Boundary>
        <Layer roomId={roomId} />
      </Boundary>
    </div>
  ))
