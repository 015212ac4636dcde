import type { ComponentProps, ReactNode } from 'react'
import type { ImMessage } from '#/services/im/im_sdk'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'

export interface CardProps<P> {
  /**
   * Untrusted input: any user can send any payload. Check its links and ids, and don't believe what it says about
   * payments.
   */
  payload: P
  message: ImMessage
}

/** A picture whose URL comes from the sender. Only pictures from our own servers are loaded. */
export const CardPicture = ({ src, ...props }: ComponentProps<typeof NetworkImageWidget>) => (
  <NetworkImageWidget {...props} src={VomoImageUtils.ofUser(src ?? '')} />
)

interface Props {
  onTap?: (() => void) | undefined
  /** Whether to show a badge at the upper corner. */
  isActivity?: boolean
  className: string
  children: ReactNode
}

/** The white box of most cards. */
export function Card({ onTap, isActivity, className, children }: Props) {
  const Box = onTap ? 'button' : 'div'
  return (
    <Box
      className={`relative flex max-w-full rounded-w-10 bg-white text-start text-[#333] wrap-anywhere sp-14 ${isActivity ? 'mt-2' : ''} ${className}`}
      onClick={onTap}
    >
      {children}
      {isActivity && (
        <AssetGenImage src="assets/images/ic_activity_check.webp" className="absolute -end-10 -top-10 size-24" />
      )}
    </Box>
  )
}

interface ThingProps extends Pick<Props, 'onTap' | 'children'> {
  /** A picture that is 56 units wide and high. A unit is 1/375 of the screen's width. */
  picture: ReactNode
  hint: string
}

/** A card with a picture, texts beside it, and a hint at the bottom. */
export const ThingCard = ({ picture, children, hint, onTap }: ThingProps) => (
  <Card className="h-115 w-274 flex-col px-12" onTap={onTap}>
    <span className="flex min-h-0 w-full grow items-center gap-12">
      {picture}
      <span className="flex min-w-0 grow flex-col gap-4 font-bold">{children}</span>
    </span>
    <span className="w-full truncate border-black/10 border-t py-8 text-center text-black/55 sp-12">{hint}</span>
  </Card>
)
