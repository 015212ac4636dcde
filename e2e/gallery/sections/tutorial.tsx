import { VomoTutorialMarkUtils } from '#/pages/room/voice_room/widgets/tips/vomo_tutorial_mark_utils'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import type { Examples } from '../gallery'

export default {
  'A room on the first visit': () => (
    <div className="flex h-700 flex-col items-start justify-between">
      <AssetGenImage data-mark="roomInfo" src="assets/images/appicon.webp" className="size-40 rounded-w-8" />
      <AssetGenImage
        data-mark="seat"
        src="assets/images/default_header.webp"
        className="mx-auto size-56 rounded-full"
      />
      <button onClick={VomoTutorialMarkUtils.showTutorial}>first visit</button>
      <AssetGenImage data-mark="roomMore" src="assets/images/ic_more_dot_white.webp" className="size-36 self-end" />
    </div>
  ),
} satisfies Examples
