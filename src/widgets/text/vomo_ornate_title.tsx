import type { ReactNode } from 'react'

const line = 'h-1 max-w-72 min-w-0 grow from-transparent to-current opacity-60'
const diamond = 'size-6 shrink-0 rotate-45 bg-current opacity-80'

/** Title between two ornaments, which become shorter if the title is long. */
export const VomoOrnateTitle = ({ className, children }: { className: string; children: ReactNode }) => (
  <h2 className={`flex w-full items-center justify-center px-16 text-center ${className}`}>
    <i className={`${line} bg-linear-to-r rtl:bg-linear-to-l`} />
    <i className={diamond} />
    <span className="px-12">{children}</span>
    <i className={diamond} />
    <i className={`${line} bg-linear-to-l rtl:bg-linear-to-r`} />
  </h2>
)
