import type { ReactNode } from 'react'

export const VomoTitleBoxWidget = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mx-12">
    <h2 className="flex h-45 items-center font-semibold text-white/85 sp-15">
      <span dir="auto" className="truncate">
        {title}
      </span>
    </h2>
    {children}
  </section>
)
