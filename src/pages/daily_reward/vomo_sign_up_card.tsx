import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { StretchedBackground } from '#/widgets/pictures/stretched_background'

interface Props {
  /** Background picture. It stretches to the height of the content. */
  picture: AssetImage
  /** Original height of the picture in units. A unit is 1/375 of the screen's width. */
  height: number
  /** Classes with the padding, mainly the space above the title. */
  className: string
  title: string
  note?: string
  close: () => void
  children: ReactNode
}

/** Background, title and close button of the check-in dialogs. */
export const VomoSignUpCard = ({ picture, height, className, title, note, close, children }: Props) => (
  <section className={`relative isolate flex max-h-full w-365 flex-col items-center pb-32 text-white ${className}`}>
    <StretchedBackground src={picture} height={height} top={160} bottom={100} />
    <h2 className="bg-linear-to-b from-[#fffbe8] to-[#ffc95c] bg-clip-text font-bold text-transparent sp-24">
      {title}
    </h2>
    {note && <p className="text-[#ffe9bd] sp-13">{note}</p>}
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
