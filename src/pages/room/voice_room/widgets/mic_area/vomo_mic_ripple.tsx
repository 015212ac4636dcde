import type { BaseUserInfo } from '#/model/me/base_user_info'
import { soundEffectEnabledControllerProvider } from '#/services/room_manager/gift/effect_switches'
import { useWatch } from '#/state/use_state_object'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { userSpeakingProvider } from './user_speaking'

/**
 * Sound waves around a user who is speaking: their own animation, or two rings. Hidden if the signed-in user has
 * switched them off. They disappear with a delay of 0.8 seconds, since silence may be only a pause between two words.
 */
export function VomoMicRipple({ user: { uid, ripple } }: { user: BaseUserInfo }) {
  const isSpeaking = useWatch(userSpeakingProvider(uid))
  if (useWatch(soundEffectEnabledControllerProvider()).value === false) return null
  return (
    <span
      className={`pointer-events-none absolute -inset-[29%] ${isSpeaking ? 'transition-opacity duration-300 starting:opacity-0' : 'hidden opacity-0 [transition:opacity_400ms_800ms,display_0s_1200ms_allow-discrete]'}`}
    >
      {ripple?.animationUrl ? (
        <VomoEffectPlayer src={ripple.animationUrl} loop />
      ) : (
        [0, 1].map((start) => (
          <i
            key={start}
            className="absolute inset-0 animate-mic-wave rounded-full bg-[radial-gradient(closest-side,transparent_80%,#ff8a4a99_95%,#e3d695_96%,#e3d695_99%,transparent)] opacity-0 motion-reduce:animate-none motion-reduce:opacity-75 will-change-[scale,opacity]"
            style={{ animationDelay: `${-start}s` }}
          />
        ))
      )}
    </span>
  )
}
