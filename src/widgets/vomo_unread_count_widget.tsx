/** Badge with the number of unread messages. Renders nothing if there are none. */
export const VomoUnreadCountWidget = ({ count, className = '' }: { count?: number | undefined; className?: string }) =>
  count !== undefined &&
  count > 0 && (
    <span
      className={`flex h-16 min-w-16 shrink-0 items-center justify-center rounded-w-10 bg-badge px-5 font-medium text-white leading-none sp-10 ${className}`}
    >
      {count > 99 ? '99+' : count}
    </span>
  )
