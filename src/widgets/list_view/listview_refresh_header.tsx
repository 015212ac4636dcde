import { LoadingAnimation } from './loading_animation'

/** Loading animation in the gap above a page that is pulled down. */
export const JRefreshHeader = () => (
  <div className="absolute inset-x-0 top-0 flex h-[calc(var(--pull,0)*var(--travel))] items-center justify-center overflow-clip transition-[height] duration-(--settle)">
    <LoadingAnimation className="size-32" />
  </div>
)
