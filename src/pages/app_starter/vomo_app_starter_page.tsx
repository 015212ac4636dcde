import { useEffect } from 'react'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { appStarter } from './vomo_app_starter_provider'

/** The start picture, while the application finds out where to go. */
export function VomoAppStarterPage() {
  useEffect(() => void appStarter(), [])
  return (
    <div
      className="flex size-full flex-col items-center bg-[#1c120c] bg-cover bg-center"
      style={{ backgroundImage: 'url(assets/images/app_starter/bg.webp)' }}
    >
      <AssetGenImage src="assets/images/app_starter/logo.webp" alt="Vomo" className="mt-136 size-110" />
    </div>
  )
}
