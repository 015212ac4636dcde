import { useState } from 'react'
import { VomoNetworkImage } from '../../widgets/network_image'

/** A picture in a chat, as large as it is within narrow bounds. */
export function ChatImageWidget({ source }: { source: string | undefined }) {
  const [isLoading, setIsLoading] = useState(!!source)
  return (
    <span className="relative block">
      <VomoNetworkImage
        src={source}
        error="assets/images/ic_chat_defalut.webp"
        className="rounded-w-12 **:data-loaded:size-auto **:data-loaded:max-h-160 **:data-loaded:max-w-160 [&_img]:size-[90px] [&_img]:min-h-[90px] [&_img]:min-w-[90px]"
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
