import type { ComponentProps } from 'react'

/** Text button with round ends, for dialogs. Pass classes for width, background and text. */
export const VomoDialogConfirmButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button {...rest} className={`h-40 shrink-0 rounded-full px-8 leading-tight active:brightness-90 ${className}`} />
)
