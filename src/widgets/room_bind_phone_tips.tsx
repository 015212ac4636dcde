import { router } from '#/router/app_router'
import { SettingAccountSecurityPageRoute } from '#/router/routes'
import { roomBindPhoneTipsControllerProvider } from '#/services/room_manager/tips/room_bind_phone_tips_controller'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoIconButton } from './buttons/vomo_icon_button'
import { VomoMarqueeTextWidget } from './text/vomo_marquee_text_widget'

/**
 * Advises a user who has just won coins to bind a phone number to their account. It appears when the server asks for
 * it, and disappears after some minutes or when the user closes it.
 */
export function RoomBindPhoneTips({ hasPointer = false }: { hasPointer?: boolean }) {
  const tips = roomBindPhoneTipsControllerProvider()
  if (!useWatch(tips)) return null
  const bind = () => {
    tips.hide()
    void router.push(SettingAccountSecurityPageRoute())
  }
  return (
    <div className="pointer-events-auto p-10">
      <div className="relative flex items-center gap-4 rounded-w-6 bg-linear-to-r from-[#67c0ff] to-[#4873ff] p-4 text-white sp-11">
        <button className="min-w-0 grow" onClick={bind}>
          <VomoMarqueeTextWidget>
            {tr('Winning the gold coins! We recommend binding your mobile number to protect your fund security.')}
          </VomoMarqueeTextWidget>
        </button>
        <VomoIconButton
          icon="assets/images/ic_outline_close02.webp"
          label={tr('Close')}
          className="size-12"
          onClick={() => tips.hide()}
        />
        {hasPointer && (
          <i className="absolute top-full left-10 -mt-px h-6 w-6 bg-[#67c0ff] [clip-path:polygon(0_0,100%_0,50%_100%)]" />
        )}
      </div>
    </div>
  )
}
