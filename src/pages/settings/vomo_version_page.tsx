import type { VersionModel } from '#/model/common/client_init'
import { overlay } from '#/overlay/overlay'
import { hasNewRelease } from '#/pages/app_starter/vomo_release_notice'
import { isNative } from '#/platform/native'
import { otherApps } from '#/platform/other_apps'
import { shell } from '#/platform/shell'
import { vomoAppVersionProvider } from '#/services/state_manager/vomo_app_version'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

const FORCED = 0
const OPTIONAL = 1

/** Notice about a new version, with a button to get it. */
export const VomoVersionPage = {
  /**
   * Shows the notice if the server requires an update, and returns true then. Otherwise returns false, also if the
   * check fails.
   */
  async checkUpdate(): Promise<boolean> {
    try {
      const notice = await vomoAppVersionProvider().future
      if (!notice?.needUpdate || notice.updateType !== FORCED) return false
      VomoVersionPage.show(notice)
      return true
    } catch (error) {
      Logger.network('api_request_failed', 'VomoVersionPage.checkUpdate error', error)
      return false
    }
  },

  /**
   * Shows the notice. If the update is required, closing the notice exits the application. In a browser, where that
   * isn't possible, the notice opens again.
   */
  show(notice: VersionModel): void {
    const onDismiss = () => {
      void shell.exit()
      VomoVersionPage.show(notice)
    }
    overlay.show((close) => <Notice notice={notice} onClose={() => close()} />, {
      clickMaskDismiss: false,
      backDismiss: false,
      permanent: true,
      anyPage: true,
      onDismiss: notice.updateType === FORCED ? onDismiss : undefined,
    })
  },
}

function Notice({ notice, onClose }: { notice: VersionModel; onClose: () => void }) {
  const { updateType, title, explain } = notice
  return (
    <div className="relative flex min-h-323 w-295 flex-col items-center rounded-w-24 bg-white px-24 pt-110 pb-24 text-center">
      <AssetGenImage
        src="assets/images/version_top_bg.webp"
        className="absolute inset-x-0 top-0 w-full rounded-t-w-24"
      />
      <AssetGenImage src="assets/images/veision_icon.webp" className="-top-66 absolute h-154 w-140" />
      {updateType === OPTIONAL && (
        <VomoIconButton
          icon="assets/images/ic_outline_close.webp"
          label={tr('Close')}
          className="absolute end-16 top-16 size-24"
          onClick={onClose}
        />
      )}
      <h2 dir="auto" className="relative line-clamp-2 font-bold text-black/90 sp-22">
        {title}
      </h2>
      <div className="relative my-12 w-full grow">
        <p dir="auto" className="max-h-126 min-h-21 overflow-y-auto whitespace-pre-line pb-20 text-black/60 sp-14">
          {explain}
        </p>
        <AssetGenImage
          src="assets/images/veision_text_mask.webp"
          className="pointer-events-none absolute inset-x-0 bottom-0 w-full"
        />
      </div>
      <button
        className="h-56 w-full shrink-0 rounded-full bg-black font-semibold text-white sp-16"
        onClick={() => update(notice)}
      >
        {tr('Update')}
      </button>
    </div>
  )
}

/**
 * Opens the store. In a browser, a reload is enough if the server has a newer release than this window. If a required
 * update has no store, a reload asks the server again whether it is still required.
 */
async function update({ skipUrl: store, updateType }: VersionModel) {
  if (!isNative && (await hasNewRelease().catch(() => false))) location.reload()
  else if (store && /^(https?|market):/.test(store)) await otherApps.open(store)
  else if (updateType === FORCED) location.reload()
}
