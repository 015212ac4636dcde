import { useState } from 'react'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoSpinner } from '#/widgets/vomo_spinner'

const [LEAST, MOST] = [90, 160]

interface Props {
  source: string | undefined
  width: number | undefined
  height: number | undefined
}

/**
 * A picture in a chat. It has its final size before it is loaded, so that nothing moves. If the size is unknown, it is
 * a square.
 */
export function ChatImageWidget({ source, width, height }: Props) {
  const longest = Math.max(width ?? 0, height ?? 0, MOST)
  const side = (length: number | undefined) => Math.max(((length || longest) / longest) * MOST, LEAST)
  const [isLoading, setIsLoading] = useState(!!source)
  return (
    <span className="relative block">
      <VomoNetworkImage
        src={source}
        width={side(width)}
        height={side(height)}
        error="assets/images/ic_chat_defalut.webp"
        className="rounded-w-12"
        onEnd={() => setIsLoading(false)}
      />
      {isLoading && (
        <span className="absolute inset-0 flex items-center justify-center rounded-w-12 bg-white/10">
          <VomoSpinner className="size-32" />
        </span>
      )}
    </span>
  )
}
