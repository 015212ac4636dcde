import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { EmbeddedWebPage } from './embedded_web_page'

/** A web page in a sheet over the lower part of the screen. */
export const WebViewSheet = ({ url, close }: { url: string; close: () => void }) => (
  <div className="flex h-[60cqh] w-full flex-col overflow-clip rounded-t-w-24 bg-page pb-safe">
    <VomoDialogIcon className="my-8 w-40 bg-white/10" />
    <div className="min-h-0 grow">
      <EmbeddedWebPage url={url} title="" close={close} />
    </div>
  </div>
)
