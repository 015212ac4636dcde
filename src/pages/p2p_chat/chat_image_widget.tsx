import { useState } from 'react'
import { VomoNetworkImage } from '../../widgets/network_image'

/** A picture in a chat. All are framed alike, so that nothing moves when one arrives late. */
export function ChatImageWidget({ source }: { source: string | undefined }) {
  const [isLoading, setIsLoading] = useState(!!source)
  return (
    <span className="relative block">
      <VomoNetworkImage
        src={source}
        size={160}
        error="assets/images/ic_chat_defalut.webp"
        className="rounded-w-12"
        onEnd={() => setIsLoading(false)}
      />
      {isLoading && (
        <span className="absolute inset-0 flex items-center justify-center rounded-w-12 bg-white/10">
          <i className="size-32 animate-spin rounded-full border-3 border-white/60 border-t-transparent" />
        </span>
      )}
    </span>
  )
}
