import { useEffect, useState } from 'react'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Button to enter the room where a user is now. After 5 seconds it becomes narrower, with a shorter text. */
export function PartyingPill({ roomId, uid }: { roomId: string; uid: number }) {
  const [isWide, setWide] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setWide(false), 5000)
    return () => clearTimeout(timer)
  }, [])
  return (
    <button
      className={`absolute! -end-16 bottom-0 flex h-36 items-center gap-4 overflow-clip rounded-s-full bg-linear-to-r from-[#8b5cf6] to-[#5b21b6] ps-8 pe-2 font-medium whitespace-nowrap transition-[width] duration-500 ease-in-out sp-11 ${isWide ? 'w-245' : 'w-92'}`}
      onClick={() => roomManagerProvider().tryEnterRoom(roomId, { fromUid: uid, followUid: uid })}
    >
      <AssetGenImage src="assets/images/partying.webp" className="size-22 shrink-0" />
      <span className="min-w-0 grow truncate text-start">
        {isWide ? tr('hey, wanna party with me?') : tr('partying')}
      </span>
      {isWide && (
        <b className="me-6 flex h-20 shrink-0 items-center rounded-full bg-[#ff8a1e] px-8 font-bold text-black/90 sp-11">
          {tr('GO')}
        </b>
      )}
    </button>
  )
}
