import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showCenterToast } from '#/widgets/vomo_toast'
import { VomoLogger } from './vomo_write_log'

const LOGS_A_DAY = 20

let isUploading = false

/** Asks the user to confirm, and then uploads today's log, at most 20 times a day. */
export const VomoUploadLog = {
  async uploadLog(): Promise<void> {
    if (isUploading) return showCenterToast(tr("It's being uploaded. Please wait a moment"))
    if (!(await overlay.show<boolean>((close) => <Question onConfirm={() => close(true)} />))) return
    isUploading = true
    await VomoLogger.uploadSome(LOGS_A_DAY, 'upload_log_count', { isShowToast: true })
    isUploading = false
  },
}

const Question = ({ onConfirm }: { onConfirm: () => void }) => (
  <div className="relative flex w-300 flex-col items-center gap-16 rounded-w-12 bg-linear-to-b from-[#aed3f9] to-60% to-[#f5f5f5] px-17 py-24 text-black">
    <AssetGenImage
      src="assets/images/upload_log_bg.webp"
      className="-top-47 absolute end-0 h-128 w-300"
      matchTextDirection
    />
    <h2 className="relative self-start pe-120 font-bold sp-18">{tr('Upload Log')}</h2>
    <p className="relative line-clamp-10 text-center sp-16">
      {tr(
        'After your log is uploaded, we will process it as possible. Your feedback is extremely helpful to us.Thank you!',
      )}
    </p>
    <button
      className="h-40 w-266 rounded-w-30 bg-linear-to-r from-[#3d98f7] to-[#2c5fbe] font-semibold text-white sp-15"
      onClick={onConfirm}
    >
      {tr('Confirm upload')}
    </button>
  </div>
)
