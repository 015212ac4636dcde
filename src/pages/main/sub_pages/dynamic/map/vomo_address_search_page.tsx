/*
 * Shows an app bar with a text field in it. The field is controlled: each change goes to `text`,
 * which is rendered back into the input and is lost when the page is unmounted.
 */
import { useState } from 'react'
import { tr } from '#/utils/translate'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/** Input for an address. The search itself isn't implemented yet. */
export function VomoAddressSearchPage() {
  const [text, setText] = useState('')
  return (
    <div className="size-full bg-[#1c120c]">
      <VomoSimpleAppBar
        actions={
          <input
            dir="auto"
            value={text}
            placeholder={tr('Please input')}
            className="mx-8 h-40 w-275 rounded-w-20 bg-white/10 px-15 text-white sp-14 placeholder:text-white/60"
            onChange={({ target }) => setText(target.value)}
          />
        }
      />
    </div>
  )
}
