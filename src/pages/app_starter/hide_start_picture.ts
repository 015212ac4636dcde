import { router } from '#/router/app_router'
import { AppStarterPageRoute } from '#/router/routes'

/** How long the start picture shows at least, in milliseconds since the application was opened. */
const SHORTEST = 500

/** Takes the markup's start picture off the pages. The first of them may have got ready beneath it by then. */
export function hideStartPicture(): void {
  const isStart = router.fullPath === AppStarterPageRoute.path
  const picture = document.getElementById('start')
  const fading = picture?.animate(
    { opacity: [1, 0], pointerEvents: ['none', 'none'] },
    { delay: isStart ? Math.max(0, SHORTEST - performance.now()) : 0, duration: 150 },
  )
  void fading?.finished.then(() => picture?.remove())
}
