import { debugTools, isForDevelopers } from '#/pages/debug/debug_tools'

/** Small coloured buttons that open debugging tools. Shown only in builds for developers. */
export const VomoRoomDebugSquares = () =>
  isForDevelopers() && (
    <div className="absolute start-50 top-0 flex gap-[15px]">
      {debugTools.map(({ name, color, open }) => (
        <button key={name} aria-label={name} className={`size-[50px] ${color}`} onClick={open} />
      ))}
    </div>
  )
