import type { ReactNode } from 'react'
import { formatDuration } from '#/extension/ex_int'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { tap } from '#/widgets/tap'
import type { VomoMusicItem } from './vomo_my_music'

interface Props {
  song: VomoMusicItem
  name: string
  /** Highlights the song as the current one. */
  isOn?: boolean
  onTap: () => void
  /** Content at the end of the row, such as a button. */
  children: ReactNode
}

/** A row with a song's name, folder and length. */
export const SongRow = ({ song, name, isOn = false, onTap, children }: Props) => (
  <div
    {...tap(onTap)}
    className={`flex h-72 shrink-0 items-center gap-16 px-16 [content-visibility:auto] ${isOn ? 'bg-[#be4d2b]/5 text-[#bd4c2a]' : 'text-white'}`}
  >
    <div className="min-w-0 grow">
      <p dir="auto" className="truncate font-medium sp-15">
        {name}
      </p>
      <p className={`flex gap-8 sp-12 ${isOn ? '' : 'text-white/60'}`}>
        <bdi dir="ltr" className="truncate">
          {cutInTheMiddle(VomoFileUtil.removeFileNameFromPath(song.url))}
        </bdi>
        <span className="tabular-nums">{formatDuration(song.duration)}</span>
      </p>
    </div>
    {children}
  </div>
)

const LONGEST = 32
const cutInTheMiddle = (path: string) =>
  path.length > LONGEST ? `${path.slice(0, 12)}.......${path.slice(-13)}` : path
