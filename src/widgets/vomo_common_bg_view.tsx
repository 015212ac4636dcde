import type { ReactNode } from 'react'

/** Standard dark background of a page. */
export const VomoCommonBGView = ({ children }: { children: ReactNode }) => (
  <div className="flex size-full flex-col bg-page text-white">{children}</div>
)
