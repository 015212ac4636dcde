import type { ReactNode } from 'react'

/** The standard dark page. */
export const VomoCommonBGView = ({ children }: { children: ReactNode }) => (
  <div className="flex size-full flex-col bg-page text-white">{children}</div>
)
