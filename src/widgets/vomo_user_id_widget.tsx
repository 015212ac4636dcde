import { clipboard } from '../platform/clipboard'
import { units } from '../styles/units'
import { tr } from '../utils/translate'
import { AssetGenImage } from './asset_gen_image'
import { showCenterToast } from './vomo_toast'

interface Props {
  id: number | string | null | undefined
  /** A pretty number stands on a golden pill. */
  hasPrettyNo?: boolean | null | undefined
  /** Of the pill. */
  height?: number
  showCopy?: boolean
  /** The look of a plain number. */
  className?: string
}

/** A user's or a room's number, as others know it. */
export function VomoUserIdWidget({ id, hasPrettyNo, height = 18, showCopy, className = 'text-black/30 sp-12' }: Props) {
  const copy = async () => {
    await clipboard.copy(`${id ?? ''}`)
    showCenterToast(tr('Copy Success'))
  }
  if (!hasPrettyNo)
    return (
      <div className={`flex items-center justify-center ${className}`}>
        <span className="truncate">ID : {id}</span>
        {showCopy && (
          <button className="ms-4 flex" aria-label={tr('Copy')} onClick={copy}>
            <AssetGenImage src="assets/images/icon_copy.webp" isTinted className="size-16" />
          </button>
        )}
      </div>
    )
  return (
    <div
      className="relative flex w-fit max-w-full items-center overflow-clip rounded-full bg-[#1d1a17] text-[#f5dfcb] sp-10"
      style={{ height: units(height) }}
    >
      <AssetGenImage
        src="assets/images/ic_user_id_bg_icon.webp"
        className="absolute end-0 h-full max-w-none opacity-60 rtl:-scale-x-100"
      />
      <AssetGenImage src="assets/images/ic_user_id_icon.webp" alt="ID: " className="relative h-full w-20 shrink-0" />
      <span dir="ltr" className={`relative truncate ps-4 ${showCopy ? '' : 'pe-12'}`}>
        {id}
      </span>
      {showCopy && (
        <button className="relative flex shrink-0 ps-4 pe-8" aria-label={tr('Copy')} onClick={copy}>
          <AssetGenImage src="assets/images/ic_outline_userId_copy.webp" className="size-12" />
        </button>
      )}
    </div>
  )
}
