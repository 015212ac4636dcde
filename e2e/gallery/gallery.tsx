// The gallery shows the shared widgets in all their states. To open it, run `npm run dev` and go to
// /e2e/gallery/index.html. Each file in `sections` is a section, and exports its examples by title.
import type { ComponentType } from 'react'
import '#/services/http/api_client'
import { createRoot } from 'react-dom/client'
import { Boundary } from '#/overlay/boundary'
import { overlay } from '#/overlay/overlay'
import { OverlayHost } from '#/overlay/overlay_host'
import { shell } from '#/platform/shell'
import { back, router } from '#/router/app_router'
import { PageStack } from '#/router/page_stack'
import { Language, translateTo } from '#/utils/translate'
import { VomoLoadingWidget } from '#/widgets/dialogs/vomo_loading'
import './gallery.css'

export type Examples = Readonly<Record<string, ComponentType>>

const files = import.meta.glob<Examples>('./sections/*.tsx', { import: 'default' })
const names = Object.keys(files).map((path) => path.slice('./sections/'.length, -'.tsx'.length))

const query = new URLSearchParams(location.search)
const section = query.get('section')
const language = Object.values(Language).find((code) => code === query.get('language'))
const root = document.getElementById('root')!

const urlOf = (name: string, language?: Language) =>
  `e2e/gallery/index.html?${new URLSearchParams({ section: name, ...(language && { language }) })}`

/** Shows the list of sections, and the chosen section in both reading directions. */
const Frame = () => (
  <div className="flex h-screen gap-[24px] bg-black p-[24px] font-sans text-white">
    <nav className="flex w-[160px] shrink-0 flex-col gap-[8px] overflow-y-auto">
      {names.map((name) => (
        <a key={name} href={urlOf(name)} className={name === section ? 'text-gold' : ''}>
          {name.replaceAll('_', ' ')}
        </a>
      ))}
    </nav>
    {section &&
      (['en', 'ar'] as const).map((language) => (
        <iframe key={language} title={language} src={urlOf(section, language)} className="h-full w-[375px]" />
      ))}
  </div>
)

const Section = ({ examples }: { examples: Examples }) => (
  <div className="flex size-full flex-col gap-24 overflow-y-auto bg-page px-16 py-24 text-white">
    {Object.entries(examples).map(([title, Example]) => (
      <section key={title} aria-label={title} className="flex flex-col gap-8">
        <h2 className="text-white/50 sp-12">{title}</h2>
        <Boundary>
          <Example />
        </Boundary>
      </section>
    ))}
  </div>
)

Object.assign(globalThis, { scanMusic: () => import('#/platform/media/scan_music') }) // for lists.test.ts

if (section && language) {
  const [examples] = await Promise.all([files[`./sections/${section}.tsx`]!(), translateTo(language)])
  shell.listenForBack(back)
  void router.push(<Section examples={examples} />)
  root.className = 'phone'
  createRoot(root).render(
    <OverlayHost overlay={overlay} loading={VomoLoadingWidget}>
      <PageStack router={router} />
    </OverlayHost>,
  )
} else createRoot(root).render(<Frame />)
