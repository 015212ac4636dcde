import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

const entries = Array.from({ length: 10 }, () => ({
  question: 'How to sing a song?',
  answer: 'Share your room to more friends, and make users in the room active.',
}))

/** Frequently asked questions. They exist only in English. */
export const VomoFAQPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr="FAQ" />
    <div dir="ltr" lang="en" className="flex min-h-0 grow flex-col gap-12 overflow-y-auto bg-main-gray px-16 py-8">
      {entries.map((entry, i) => (
        <VomoFAQElement key={i} {...entry} />
      ))}
    </div>
  </VomoCommonBGView>
)

const VomoFAQElement = ({ question, answer }: (typeof entries)[number]) => (
  <details className="group shrink-0 rounded-w-12 bg-white">
    <summary className="flex min-h-56 items-center gap-8 px-16 py-12 font-semibold text-black/90 sp-14">
      <span className="grow">{question}</span>
      <AssetGenImage
        src="assets/images/icon_morearrow.webp"
        isTinted
        className="size-16 shrink-0 rotate-90 text-black/30 transition-transform group-open:-rotate-90"
      />
    </summary>
    <p className="mx-16 border-black/10 border-t py-12 text-black/60 sp-12">{answer}</p>
  </details>
)
