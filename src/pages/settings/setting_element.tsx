import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'

interface Props {
  title: string
  /** The current choice, shown at the end of the row. */
  value?: string
  onTap: () => void
}

/** A row that opens a setting. */
export const SettingElement = ({ title, value, onTap }: Props) => (
  <VomoSimpleLightTextButton className="flex h-56 w-full items-center gap-8 px-16 text-start sp-14" onClick={onTap}>
    <span className="grow truncate font-semibold">{title}</span>
    {value && (
      <span dir="auto" className="shrink-0 text-white/60">
        {value}
      </span>
    )}
    <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16 shrink-0" matchTextDirection />
  </VomoSimpleLightTextButton>
)

interface SwitchProps {
  label: string
  value: boolean
  onChanged: (value: boolean) => void
}

/** A row with a switch. */
export const SettingSwitch = ({ label, ...props }: SwitchProps) => (
  <div className="mx-16 flex h-56 shrink-0 items-center justify-between border-white/10 border-b-[0.5px]">
    <span className="font-semibold text-white/90 sp-14">{label}</span>
    <VomoCustomSwitch label={label} {...props} />
  </div>
)

/** Classes for the background of a group of rows. */
export const settingBlock = 'mx-16 shrink-0 overflow-clip rounded-w-12 bg-white/10'
