import { useState } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { overlay } from '#/overlay/overlay'
import { usePage } from '#/router/page_stack'
import { useWatch } from '#/state/use_state_object'
import { keepEnd, tr } from '#/utils/translate'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { openOutside } from './app_links'
import { commonCommands, pageCommands } from './commands'
import { pageInfoOf } from './page_info'
import { isPartnerPage } from './partners'
import { useWebPage } from './use_web_page'
import { VomoPayermaxRechargeModal } from './vomo_payermax_recharge_modal'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  hiddenAppBar?: boolean
  /** Whether the page starts below the phone's status bar. */
  fitTopPadding?: boolean
}

/** Shows any web page. If the URL changes, the view is mounted again. */
export const VomoBrowserPage = (props: Props) => <BrowserPage key={props.url} {...props} />

function BrowserPage({ url, hiddenAppBar = false, fitTopPadding }: Props) {
  const { close } = usePage()
  const info = pageInfoOf(url)
  /** Plain pages, such as support chats, get their title from the URL only, and may send just a few commands. */
  const isPlain = isPartnerPage('supportChats', url) || info?.useInappPage === 1
  const [bar, setBar] = useState({
    isHidden: hiddenAppBar || info?.hideAppBar === 1,
    title: typeof info?.title === 'string' && info.hideTitle !== 1 ? info.title : '',
  })
  const page = useWebPage({
    address: url,
    commands: isPlain ? commonCommands : pageCommands,
    close,
    changeBar: (isHidden, title) => setBar({ isHidden, title: title ?? bar.title }),
  })
  const condition = useWatch(page)
  /** The current URL and title of the frame. Our own pages can lead to third-party pages. */
  const { address, title } = useWatch(page.report)
  const { thirdPartyHost } = page
  const isOurs = thirdPartyHost === null
  const isBarHidden = bar.isHidden && isOurs && condition !== 'failed'
  const ownName = isPlain || info?.hideTitle === 1 || condition === 'loading' ? '' : title || 'Vomo'
  const name = isOurs || isPartnerPage('supportChats', address) ? bar.title || ownName : thirdPartyHost
  const isNamed = !isOurs && name === thirdPartyHost
  const onBack = isPartnerPage('cashiers', address) && askToStay
  async function askToStay() {
    if (await overlay.show<boolean>((end) => <VomoPayermaxRechargeModal close={end} />, { maskColor: '#0000008a' }))
      close()
  }
  useBackGuard(isBarHidden && onBack)
  return (
    <div className={`flex size-full flex-col pb-safe ${condition === 'loading' ? 'bg-page' : 'bg-white'}`}>
      {!isBarHidden && (
        <div className="bg-page">
          <VomoSimpleAppBar
            titleStr={isNamed ? keepEnd(page.thirdPartyName.name) : name}
            note={isNamed && page.thirdPartyName.isOfLink && tr('Link to')}
            onPressed={onBack}
            actions={!isOurs && condition !== 'loading' && <OpenOutside address={address} />}
          />
        </div>
      )}
      {fitTopPadding && <div className="pt-safe" />}
      <div className="min-h-0 grow">
        <WebPageFrame page={page} title={name} hideProgress={info?.hideProgress === 1} isNamed />
      </div>
    </div>
  )
}

/** Button to open a third-party page in the browser, since some can't be shown in a frame. */
const OpenOutside = ({ address }: { address: string }) => (
  <button className="reach px-8 text-white/60 sp-12" onClick={() => void openOutside(address, 'Unable to open URL')}>
    {tr('Open in browser')}
  </button>
)
