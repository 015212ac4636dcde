import { useEffect, useRef } from 'react'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { searchPageVMProvider } from './search_page_vm'

export function SearchPageTitleBar() {
  const vm = searchPageVMProvider()
  const { text } = useWatch(vm)
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => field.current!.focus({ preventScroll: true }), [])
  return (
    <header className="relative mb-8 shrink-0 pt-safe">
      <AssetGenImage src="assets/images/appbar_bg.webp" className="absolute inset-0 size-full object-cover" />
      <form
        role="search"
        className="relative flex h-54 items-center gap-8 px-10 sp-14"
        onSubmit={(event) => {
          event.preventDefault()
          if (!text.trim()) return
          field.current!.blur()
          vm.doSearch(text)
        }}
      >
        <VomoBackButton />
        <label className="flex h-36 min-w-0 grow items-center gap-8 rounded-full bg-white/10 px-12">
          <AssetGenImage src="assets/images/icon_search.webp" className="size-18 shrink-0 opacity-60" />
          <input
            ref={field}
            value={text}
            dir="auto"
            inputMode="search"
            enterKeyHint="search"
            autoComplete="off"
            maxLength={200}
            aria-label={tr('Search for room or user')}
            placeholder={tr('Search for room or user')}
            className="h-full min-w-0 grow placeholder:text-white/60"
            onChange={({ target }) => vm.type(target.value)}
          />
        </label>
        <button className="reach shrink-0 px-6 font-semibold text-title">{tr('Search')}</button>
      </form>
    </header>
  )
}
