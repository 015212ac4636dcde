import type { ComponentProps } from 'react'

/**
 * Text button that becomes darker while pressed, including its label. Pass classes for size, corners, background and
 * text.
 */
export const VomoSimpleDarkTextButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button {...rest} className={`shrink-0 px-8 leading-tight active:brightness-95 ${className}`} />
)
