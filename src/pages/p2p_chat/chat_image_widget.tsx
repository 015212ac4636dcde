import { useState } from 'react'
import { VomoNetworkImage } from '../../widgets/network_image'

/** A picture in a chat, as large as it is within narrow bounds. */
export function ChatImageWidget({ source }: { source: string | undefined }) {
  const [isLoading, setIsLoading] = useState(!!source)
  return (
    <span className="relative block text-white/60">
      <VomoNetworkImage
        src={source}
        error="assets/images/ic_chat_defalut.webp"
        className="min-h-[90px] min-w-[90px] rounded-w-12 bg-white/10 [&_img]:size-auto [&_img]:max-h-160 [&_img]:min-h-[90px] [&_img]:min-w-[90px] [&_img]:max-w-160"
        onEnd={() => setIsLoading(false)}
      />
      {isLoading && (
        <span className="absolute inset-0 m-auto size-32 animate-spin rounded-full border-3 border-current border-t-transparent" />
      )}
    </span>
  )
}
