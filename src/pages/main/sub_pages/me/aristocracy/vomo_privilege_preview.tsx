import { type CSSProperties, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoGradientBorderBox } from '#/widgets/vomo_gradient_border_box'
import type { Privilege } from './privilege_grid'

interface Look {
  /** CSS variables: `--line` and `--fill` for the card, and `--from` and `--to` for the gradient of its title. */
  colors: CSSProperties
  background: AssetImage
  /** Picture to show if the own icon of a privilege can't be loaded. */
  icon?: string
}

/**
 * Dialog with a card for each privilege that has an explanation, starting with the tapped one. If the tapped privilege
 * has no explanation, no dialog opens.
 */
export const VomoPrivilegePreview = {
  show(privileges: readonly Privilege[], { id }: Privilege, { colors, background, icon }: Look): void {
    const explained = privileges.filter(({ detail }) => detail)
    const index = explained.findIndex((privilege) => privilege.id === id)
    if (index < 0) return
    void overlay.show(
      (close) => (
        <div className="h-300 w-[100cqw]" style={colors}>
          <Carousel index={index} showsNeighbours>
            {explained.map((privilege) => (
              <Card key={privilege.id} privilege={privilege} background={background} icon={icon} close={close} />
            ))}
          </Carousel>
        </div>
      ),
      { clickMaskDismiss: false, animation: 'fade', maskColor: 'rgb(0 0 0 / 70%)', label: explained[index]!.name },
    )
  },
}

interface CardProps {
  privilege: Privilege
  background: AssetImage
  icon: string | undefined
  close: () => void
}

function Card({ privilege, background, icon, close }: CardProps) {
  const [isIconLost, setIconLost] = useState(false)
  const { title, iconUrl, image, describe } = privilege.detail!
  return (
    <VomoGradientBorderBox
      className="h-full rounded-w-24 bg-(--fill)"
      line="inset-0 bg-linear-to-b from-(--line) to-transparent p-1"
    >
      <AssetGenImage src={background} className="absolute inset-x-0 top-0 w-full rounded-t-w-24" />
      <div className="relative flex h-full flex-col items-center px-16 pt-20 text-center">
        <h2 className="flex max-w-full items-center gap-8 font-semibold sp-16">
          <VomoNetworkImage
            src={isIconLost ? icon : iconUrl || privilege.iconUrl}
            size={24}
            fit="contain"
            error={null}
            onEnd={(isThere) => isThere || setIconLost(true)}
          />
          <span className="truncate bg-linear-to-r from-(--from) to-(--to) bg-clip-text text-transparent">{title}</span>
        </h2>
        <VomoNetworkImage src={image} fit="contain" error={null} className="my-16 h-120 w-full" />
        <p className="line-clamp-3 min-h-0 grow text-white/60 sp-12">{describe}</p>
        <button className="h-52 w-full border-white/10 border-t font-medium text-gold-light sp-14" onClick={close}>
          {tr('ok')}
        </button>
      </div>
    </VomoGradientBorderBox>
  )
}
