import type { ComponentProps } from 'react'

/**
 * Text button whose background becomes darker while pressed, but not its label. Pass classes for size, corners,
 * background and text.
 */
export const VomoSimpleLightTextButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button
    {...rest}
    className={`shrink-0 px-8 leading-tight active:shadow-[inset_0_0_0_99px_rgb(0_0_0/5%)] ${className}`}
  />
)
