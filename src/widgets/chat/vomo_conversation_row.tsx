import type { MouseEvent, ReactNode } from 'react'
import { formatTimeago } from '#/extension/ex_date'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useNow } from '#/widgets/use_now'

interface Props {
  avatar: ReactNode
  name: ReactNode
  /** When the last message was sent, in seconds or milliseconds since 1970. If undefined, no time is shown. */
  time: number | undefined
  preview: ReactNode
  isPinned: boolean
  onTap: () => void
  onHold?: () => void
}

/** Layout of all rows in the chat list. */
export function VomoConversationRow({ avatar, name, time, preview, isPinned, onTap, onHold }: Props) {
  // Runs on a right click, and on Android also on a long press.
  const hold = (event: MouseEvent) => {
    event.preventDefault()
    onHold?.()
  }
  return (
    <button
      className={`flex h-80 w-full items-center gap-16 px-16 text-start ${isPinned ? 'bg-white/10' : ''}`}
      onClick={onTap}
      onContextMenu={hold}
    >
      {avatar}
      <span className="flex min-w-0 grow flex-col">
        <span className="flex h-30 items-center justify-between gap-8">
          <span className="flex min-w-0 max-w-200 items-center gap-4 font-semibold sp-16">{name}</span>
          <span className="shrink-0 text-white/60 sp-12">{time !== undefined && <Timeago time={time} />}</span>
        </span>
        <span className="flex h-20 items-center gap-3 text-white/60 sp-13">{preview}</span>
      </span>
      {isPinned && (
        <AssetGenImage
          src="assets/images/ic_conversation_pinned.webp"
          className="absolute end-0 top-0 size-12"
          matchTextDirection
        />
      )}
    </button>
  )
}

const Timeago = ({ time }: { time: number }) => useNow(() => formatTimeago(time))
