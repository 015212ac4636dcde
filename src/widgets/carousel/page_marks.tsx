/** Row of dots that shows which slide is the current one. */
export const PageMarks = ({ count, index, className = '' }: { count: number; index: number; className?: string }) => (
  <div aria-hidden className={`pointer-events-none flex justify-center gap-4 ${className}`}>
    {Array.from({ length: count }, (_, i) => (
      <i key={i} className={`h-4 rounded-full ${i === index ? 'w-12 bg-white' : 'w-4 bg-white/50'}`} />
    ))}
  </div>
)
