import type { ReactNode } from 'react'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** The start picture of `index.html` as a component, with a status message at the bottom. */
export const StartPicture = ({ children }: { children: ReactNode }) => (
  <div
    className="flex size-full flex-col items-center bg-[#1c120c] bg-cover bg-center pt-safe pb-40 text-white"
    style={{ backgroundImage: 'url(assets/images/app_starter/bg.webp)' }}
  >
    <AssetGenImage src="assets/images/app_starter/logo.webp" alt="Vomo" className="mt-136 size-110" />
    <div role="status" className="mt-auto flex flex-col items-center gap-20 px-32 pb-safe text-center sp-14">
      {children}
    </div>
  </div>
)
