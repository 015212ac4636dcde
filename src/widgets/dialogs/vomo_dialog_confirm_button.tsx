import type { ComponentProps } from 'react'

/** The text button of dark dialogs. Its width, ground and text style come with the class names. */
export const VomoDialogConfirmButton = ({ className = '', ...rest }: ComponentProps<'button'>) => (
  <button {...rest} className={`h-40 shrink-0 rounded-full px-8 leading-tight active:brightness-90 ${className}`} />
)
