import { router } from '#/router/app_router'
import { AppStarterPageRoute } from '#/router/routes'

/** How long the start picture stays if the start page follows, in milliseconds since the page began to load. */
const SHORTEST = 500

/** Fades out the start picture of `index.html`, which covers the application until the first page has rendered. */
export function hideStartPicture(): void {
  const isStart = router.fullPath === AppStarterPageRoute.path
  const picture = document.getElementById('start')
  const fading = picture?.animate(
    { opacity: [1, 0], pointerEvents: ['none', 'none'] },
    { delay: isStart ? Math.max(0, SHORTEST - performance.now()) : 0, duration: 150 },
  )
  void fading?.finished.then(() => picture?.remove())
}
