import type { ComponentProps } from 'react'

type Props = ComponentProps<'button'>
/** Default size: as wide as a page without its margins. `:where` lets the button's own classes override it. */
const shape = '[:where(&)]:h-48 [:where(&)]:w-343 rounded-w-30 font-semibold sp-16 disabled:opacity-60'

/** Golden main button of a page. */
export const VomoGoldButton = ({ className = '', ...rest }: Props) => (
  <button {...rest} className={`${shape} bg-golden text-on-gold ${className}`} />
)

/** Orange-red main button, mostly in rooms and dialogs. */
export const VomoEmberButton = ({ className = '', ...rest }: Props) => (
  <button {...rest} className={`${shape} bg-linear-to-r from-main-deep to-main-primary text-white ${className}`} />
)
