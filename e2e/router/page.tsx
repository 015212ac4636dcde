import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import '#/services/http/api_client'
import { overlay } from '#/overlay/overlay'
import { OverlayHost } from '#/overlay/overlay_host'
import { shell } from '#/platform/shell'
import { back, router } from '#/router/app_router'
import { PageStack } from '#/router/page_stack'
import './page.css'

const Game = () => (
  <div className="h-600 w-full bg-black">
    <iframe
      id="game"
      title="game"
      srcDoc="Game"
      onLoad={({ currentTarget }) => Object.assign(currentTarget.contentWindow!, { born: Math.random() })}
    />
    <button id="service" onClick={() => router.push(<Service />)}>
      service
    </button>
  </div>
)

const Service = () => <button id="leave" className="size-full bg-sky-200" onClick={() => router.pop()} />

function Home() {
  const [paid, setPaid] = useState(0)
  const pay = () => {
    setPaid(paid + 1)
    void overlay.loadingWhile(new Promise(() => {}), 'Paying')
  }
  return (
    <div className="flex size-full flex-col bg-amber-100">
      <button id="pay" onClick={pay}>
        {paid}
      </button>
      <button id="play" onClick={() => overlay.show(<Game />, { alignment: 'bottom', tag: 'game' })}>
        play
      </button>
      <button
        id="ask"
        className="h-200"
        onClick={() => overlay.show((close) => <button id="yes" className="size-200" onClick={() => close()} />)}
      >
        ask
      </button>
      <button id="open" onClick={() => router.push('/main/search')}>
        open
      </button>
    </div>
  )
}

router.go('/main')
void router.push(<Home />)
shell.listenForBack(back)
Object.assign(window, { overlay, router })
createRoot(document.getElementById('root')!).render(
  <OverlayHost overlay={overlay} loading={({ message }) => <p>{message}</p>}>
    <PageStack router={router} />
  </OverlayHost>,
)
