import { useState } from 'react'
import { useBackGuard } from '../../overlay/back_guard'
import { overlay } from '../../overlay/overlay'
import { usePage } from '../../router/page_stack'
import { useWatch } from '../../state/use_state_object'
import { parseLink } from '../../utils/link_handle'
import { tr } from '../../utils/translate'
import { VomoSimpleAppBar } from '../../widgets/vomo_simple_app_bar'
import { openOutside } from './app_links'
import { commonCommands, pageCommands } from './commands'
import { pageInfoOf } from './page_info'
import { isOf } from './partners'
import { useWebPage } from './use_web_page'
import { VomoPayermaxRechargeModal } from './vomo_payermax_recharge_modal'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  hiddenAppBar?: boolean
  /** Begins below the phone's status bar. */
  fitTopPadding?: boolean
}

/** The page for all web pages. */
export const VomoBrowserPage = (props: Props) => <BrowserPage key={props.url} {...props} />

function BrowserPage({ url, hiddenAppBar = false, fitTopPadding }: Props) {
  const { close } = usePage()
  const info = pageInfoOf(url)
  /** Such a page names itself only in its address, and asks for little. */
  const isPlain = isOf('supportChats', url) || info?.useInappPage === 1
  const [bar, setBar] = useState({
    isHidden: hiddenAppBar || info?.hideAppBar === 1,
    title: typeof info?.title === 'string' && info.hideTitle !== 1 ? info.title : '',
  })
  const [current, setCurrent] = useState(url)
  const page = useWebPage({
    address: url,
    commands: isPlain ? commonCommands : pageCommands,
    close,
    changeBar: (isHidden, title) => setBar({ isHidden, title: title ?? bar.title }),
    onReport({ address, title }) {
      setCurrent(address)
      if (!bar.title && info?.hideTitle !== 1 && !isPlain) setBar({ ...bar, title: title || 'Vomo' })
    },
  })
  const condition = useWatch(page)
  const isBarHidden = bar.isHidden && (condition === 'loading' || condition === 'ready')
  const onBack = isOf('cashiers', current) && askToStay
  async function askToStay() {
    if (await overlay.show<boolean>((end) => <VomoPayermaxRechargeModal close={end} />, { maskColor: '#0000008a' }))
      close()
  }
  useBackGuard(isBarHidden && onBack)
  return (
    <div className="flex size-full flex-col bg-white pb-safe">
      {!isBarHidden && (
        <div className="bg-page">
          <VomoSimpleAppBar
            titleStr={bar.title || (condition === 'silent' && parseLink(url)?.host) || ''}
            onPressed={onBack}
            actions={condition === 'silent' && <OpenOutside address={url} />}
          />
        </div>
      )}
      {fitTopPadding && <div className="pt-safe" />}
      <div className="min-h-0 grow">
        <WebPageFrame page={page} title={bar.title} hideProgress={info?.hideProgress === 1} />
      </div>
    </div>
  )
}

/** For pages that refuse to stand in ours. */
const OpenOutside = ({ address }: { address: string }) => (
  <button className="reach px-8 text-white/60 sp-12" onClick={() => void openOutside(address, 'Unable to open URL')}>
    {tr('Open in browser')}
  </button>
)
