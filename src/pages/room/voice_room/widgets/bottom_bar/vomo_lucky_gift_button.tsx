import { useSendOneGift } from '#/pages/room/voice_room/widgets/send_one_gift'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { Carousel } from '#/widgets/carousel/carousel'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { vomoLuckyGiftControllerProvider } from './vomo_lucky_gift_controller'

/**
 * Shows the lucky gifts one after another. A tap sends the visible one to everybody on a seat, without confirmation.
 */
export function VomoLuckyGiftButton({ roomId }: { roomId: string }) {
  const gifts = useWatch(vomoLuckyGiftControllerProvider()).value
  const [send, isSending] = useSendOneGift(roomId)
  if (!gifts?.length) return null
  return (
    <div className="size-36 overflow-clip rounded-full bg-white/20">
      <Carousel autoplay={3000} duration={300}>
        {gifts.map((gift) => (
          <button
            key={gift.id}
            ref={ignoreStrayTaps}
            aria-label={`${tr('Send')}: ${gift.name}`}
            aria-busy={isSending}
            className="flex size-full items-center justify-center transition-transform active:scale-90 aria-busy:animate-pulse"
            onClick={() => send(gift.id, gift.price)}
          >
            <VomoCustomLoaderNetworkImage src={gift.icon} size={25} loading="eager" />
          </button>
        ))}
      </Carousel>
    </div>
  )
}
