import { VomoDialogIcon } from '../../widgets/vomo_dialog_icon'
import { pageCommands } from './commands'
import { useWebPage } from './use_web_page'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  close: () => void
}

/** A web page over the lower half of the screen. */
export function WebViewSheet({ url, close }: Props) {
  const page = useWebPage({ address: url, commands: pageCommands, close, changeBar: () => {} })
  return (
    <div className="flex h-[60cqh] w-full flex-col overflow-clip rounded-t-w-24 bg-page pb-safe">
      <VomoDialogIcon className="my-8 w-40 bg-white/10" />
      <div className="min-h-0 grow">
        <WebPageFrame page={page} address={url} title="" hideProgress />
      </div>
    </div>
  )
}
