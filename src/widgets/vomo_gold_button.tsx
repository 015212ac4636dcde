import type { ComponentProps } from 'react'

/** The main button of a page. */
export const VomoGoldButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button
    {...rest}
    className={`h-48 w-343 rounded-w-30 bg-golden font-semibold text-on-gold sp-16 disabled:opacity-60 ${className}`}
  />
)
