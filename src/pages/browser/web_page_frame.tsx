import { useEffect, useState } from 'react'
import { envProvider } from '#/config/env'
import { useWatch } from '#/state/use_state_object'
import { Logger } from '#/utils/logger/logger'
import { keepEnd, tr } from '#/utils/translate'
import { VomoFailedWidget } from '#/widgets/list_view/vomo_failed_widget'
import { VomoSpinner } from '#/widgets/vomo_spinner'
import { isPartnerPage } from './partners'
import { startUrlOf } from './start_url_of'
import { maySendCommands, originOf, type WebPage } from './web_page'

interface Props {
  page: WebPage
  /** Name of the frame for screen readers. */
  title: string
  hideProgress?: boolean
  /** Whether the surrounding view already shows the names of third-party pages. */
  isNamed?: boolean
}

/**
 * Rights of the page in the frame. It can't open windows, change the URL of the application or show dialogs, which
 * phones display without the name of the page.
 */
const rights = 'allow-scripts allow-same-origin allow-forms allow-downloads'

/** Shows a web page, a progress bar while it loads, or an error if it can't be loaded. */
export function WebPageFrame({ page, title, hideProgress, isNamed = false }: Props) {
  const { address } = page
  const condition = useWatch(page)
  const report = useWatch(page.report)
  const hostToShow = isNamed ? null : page.thirdPartyHost
  const [entry, setEntry] = useState<string>()
  const isBarred = isPartnerPage('cashiers', report.address) && !envProvider().state.hasWebCashiers
  const isShown = condition !== 'failed' && !isBarred
  useEffect(() => {
    let isCurrent = true
    if (isShown) void startUrlOf(address).then((entry) => isCurrent && setEntry(entry))
    else Logger.network('webview_resource_error', `url=${address}, code=0, message=the page was not loaded`)
    return () => {
      isCurrent = false
      setEntry(undefined)
    }
  }, [address, isShown])
  if (!isShown)
    return (
      <div className="flex size-full flex-col overflow-y-auto bg-page text-white">
        {originOf(address) && !isBarred ? (
          <VomoFailedWidget onRetry={() => page.retry()} />
        ) : (
          <VomoFailedWidget text={tr('Unable to open URL')} />
        )}
      </div>
    )
  return (
    <div className="relative flex size-full flex-col">
      {hostToShow !== null && (
        <div className="flex h-48 shrink-0 flex-col justify-center bg-page px-44 text-center leading-tight text-white/60">
          {page.thirdPartyName.isOfLink && <p className="sp-10">{tr('Link to')}</p>}
          <p dir="auto" className="truncate sp-12">
            {keepEnd(page.thirdPartyName.name)}
          </p>
        </div>
      )}
      {entry && (
        <iframe
          ref={page.attach}
          src={entry}
          title={title || 'Vomo'}
          sandbox={rights}
          // Third-party pages can't use full screen, because it would hide their name.
          allow={
            maySendCommands(originOf(address)) ? 'autoplay; fullscreen; clipboard-write' : "autoplay; fullscreen 'none'"
          }
          className={`block min-h-0 w-full grow border-0 scheme-light ${page.isUnknown ? 'opacity-0' : ''}`}
          onLoad={() => page.onLoad()}
        />
      )}
      {condition === 'loading' && !hideProgress && <Progress />}
      {(condition === 'changing' || (condition === 'loading' && hideProgress)) && <Waiting />}
    </div>
  )
}

/** A progress bar that gets slower and slower, since the real progress of a page is unknown. */
const Progress = () => (
  <i
    role="progressbar"
    className="absolute inset-x-0 top-0 h-2 origin-left scale-x-90 bg-[#2196f3] transition-[scale] duration-10000 ease-out rtl:origin-right starting:scale-x-5"
  />
)

const Waiting = () => (
  <div className="pointer-events-none absolute inset-0 flex items-center justify-center transition-opacity delay-400 starting:opacity-0">
    <VomoSpinner className="size-36" />
  </div>
)
