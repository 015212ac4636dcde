import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'

interface Props {
  picture: AssetImage
  /** Its height, and the room above the title. */
  className: string
  title: string
  close: () => void
  children: ReactNode
}

/** The ground of the check-in's dialogs. */
export const VomoSignUpCard = ({ picture, className, title, close, children }: Props) => (
  <section className={`relative isolate flex w-365 flex-col items-center text-white ${className}`}>
    <AssetGenImage src={picture} matchTextDirection className="absolute inset-0 -z-1 size-full" />
    <h2 className="bg-linear-to-b from-[#fffbe8] to-[#ffc95c] bg-clip-text font-bold text-transparent sp-24">
      {title}
    </h2>
    <p className="text-[#ffe9bd] sp-12">{tr('Sign in for 7 days to get a surprise')}</p>
    {children}
    <VomoIconButton
      icon="assets/images/first_heard_gift_close.webp"
      label={tr('Close')}
      className="absolute end-18 top-14 size-32"
      onClick={close}
    />
  </section>
)

export const SignUpCardButton = (props: { onClick: () => void; children: ReactNode }) => (
  <VomoPictureButton
    picture="assets/images/sign_up_big_btn_bg.webp"
    className="h-40 w-220 text-on-gold sp-16"
    {...props}
  />
)
