/** Small bar at the top of a sheet. It is only decoration. */
export const VomoDialogIcon = ({ className = 'mt-8 w-32 bg-black/10' }: { className?: string }) => (
  <i className={`mx-auto block h-4 shrink-0 rounded-full ${className}`} />
)
