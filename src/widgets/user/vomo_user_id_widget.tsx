import { units } from '#/styles/units'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { copyText } from '#/widgets/copy_text'

interface Props {
  id: number | string | null | undefined
  /** True for a number that is easy to remember. It is shown on a badge. */
  hasPrettyNo?: boolean | null | undefined
  /** Height of the badge, in units of 1/375 of the screen's width. */
  height?: number
  showCopy?: boolean
  /** Classes for a number that isn't shown on a badge. */
  className?: string
}

/** Shows the number by which others can find a user or a room. With `showCopy`, there is a button that copies it. */
export function VomoUserIdWidget({ id, hasPrettyNo, height = 18, showCopy, className = 'text-black/60 sp-12' }: Props) {
  const copy = () => copyText(`${id ?? ''}`)
  if (!hasPrettyNo)
    return (
      <div className={`flex items-center justify-center gap-4 ${className}`}>
        <span className="truncate">{tr('ID: {}', id ?? '')}</span>
        {showCopy && (
          <VomoIconButton
            icon="assets/images/icon_copy.webp"
            label={tr('Copy')}
            className="size-16"
            isTinted
            onClick={copy}
          />
        )}
      </div>
    )
  return (
    <div
      className={`relative flex w-fit max-w-full items-center gap-4 overflow-clip rounded-full bg-[#1d1a17] text-[#f5dfcb] sp-10 ${showCopy ? 'pe-8' : 'pe-12'}`}
      style={{ height: units(height) }}
    >
      <AssetGenImage
        src="assets/images/ic_user_id_bg_icon.webp"
        className="absolute end-0 h-full max-w-none opacity-40 rtl:-scale-x-100"
      />
      <AssetGenImage src="assets/images/ic_user_id_icon.webp" alt="ID: " className="relative h-full w-20 shrink-0" />
      <span dir="ltr" className="relative truncate">
        {id}
      </span>
      {showCopy && (
        <VomoIconButton
          icon="assets/images/ic_outline_userId_copy.webp"
          label={tr('Copy')}
          className="relative size-12"
          onClick={copy}
        />
      )}
    </div>
  )
}
