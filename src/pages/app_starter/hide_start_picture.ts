import { router } from '#/router/app_router'
import { AppStarterPageRoute } from '#/router/routes'

/**
 * Minimum time for which the start picture is shown before the start page, in milliseconds since the browser began to
 * load the application.
 */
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
