import type { BaseUserInfo } from '../../../../../model/me/base_user_info'
import { useWatch } from '../../../../../state/use_state_object'
import { VomoEffectPlayer } from '../../../../../widgets/svga_payler/vomo_effect_player'
import { userSpeakingProvider } from './user_speaking'

/** Waves that leave a user while he speaks: his own, or rings that the compositor moves alone, however many speak. */
export function VomoMicRipple({ user: { uid, ripple } }: { user: BaseUserInfo }) {
  const isSpeaking = useWatch(userSpeakingProvider(uid))
  return (
    <span
      className={`pointer-events-none absolute -inset-[29%] transition-[opacity,display] duration-300 transition-discrete starting:opacity-0 ${isSpeaking ? '' : 'hidden opacity-0'}`}
    >
      {ripple?.animationUrl
        ? isSpeaking && <VomoEffectPlayer src={ripple.animationUrl} loop />
        : [0, 0.7, 1.4].map((start) => (
            <i
              key={start}
              className="absolute inset-0 animate-mic-wave rounded-full border-[1.5px] border-title opacity-0 shadow-[inset_0_0_6px_1px_#ff8a4a] will-change-[scale,opacity]"
              style={{ animationDelay: `${-start}s` }}
            />
          ))}
    </span>
  )
}
