import type { ComponentProps } from 'react'

/** Darkens while pressed, together with its label. Size, corners, ground and text style come with the class names. */
export const VomoSimpleDarkTextButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button {...rest} className={`shrink-0 px-8 leading-tight active:brightness-95 ${className}`} />
)
