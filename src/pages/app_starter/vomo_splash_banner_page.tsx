import { useEffect } from 'react'
import { router } from '#/router/app_router'
import { LoginPageRoute } from '#/router/routes'

/** An empty page that opens the sign-in page after 5 seconds. No other page leads to it. */
export function VomoSplashBannerPage() {
  useEffect(() => {
    const timer = setTimeout(() => router.go(LoginPageRoute()), 5000)
    return () => clearTimeout(timer)
  }, [])
  return null
}
