import type { ComponentProps } from 'react'

/** Darkens while pressed, but for its label. Size, corners, ground and text style come with the class names. */
export const VomoSimpleLightTextButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button
    {...rest}
    className={`shrink-0 px-8 leading-tight active:shadow-[inset_0_0_0_99px_rgb(0_0_0/5%)] ${className}`}
  />
)
