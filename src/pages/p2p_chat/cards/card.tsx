import type { ComponentProps, ReactNode } from 'react'
import type { ImMessage } from '#/services/im/im_sdk'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'

export interface CardProps<P> {
  /** Anybody can write a card: its links and ids are outside input, and what it tells of payments proves nothing. */
  payload: P
  message: ImMessage
}

/** A picture that the card's author names. */
export const CardPicture = ({ src, ...props }: ComponentProps<typeof NetworkImageWidget>) => (
  <NetworkImageWidget {...props} src={VomoImageUtils.ofUser(src ?? '')} />
)

interface Props {
  onTap?: (() => void) | undefined
  /** With a badge that sticks out at its corner. */
  isActivity?: boolean
  className: string
  children: ReactNode
}

/** The white ground of most cards. */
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
  /** 56 units large. */
  picture: ReactNode
  hint: string
}

/** A picture with some words beside it, and a hint under a thin line. */
export const ThingCard = ({ picture, children, hint, onTap }: ThingProps) => (
  <Card className="h-115 w-274 flex-col px-12" onTap={onTap}>
    <span className="flex min-h-0 w-full grow items-center gap-12">
      {picture}
      <span className="flex min-w-0 grow flex-col gap-4 font-bold">{children}</span>
    </span>
    <span className="w-full truncate border-black/10 border-t py-8 text-center text-black/55 sp-12">{hint}</span>
  </Card>
)
