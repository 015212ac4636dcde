import { useState } from 'react'
import { showCountryPopup } from '#/widgets/country_selector/vomo_country_popup'
import { EditorImagePage } from '#/widgets/editor_image/editor_image'
import { pickBirthday } from '#/widgets/page_custom_date_picker/vomo_date_picker'
import { pickPartyDate } from '#/widgets/page_custom_date_picker/vomo_party_date_picker'
import { pickPicture } from '#/widgets/pictures/picture_picker'
import { buttons } from '../buttons'
import type { Examples } from '../gallery'

/** Like `buttons`, but also shows the result of the last choice below the buttons. */
const buttonsWithResult = (ways: Readonly<Record<string, () => Promise<unknown>>>) => () => {
  const [answer, setAnswer] = useState<unknown>()
  const Buttons = buttons(
    Object.fromEntries(Object.entries(ways).map(([label, ask]) => [label, async () => setAnswer(await ask())])),
  )
  return (
    <>
      <Buttons />
      <output>{answer instanceof Date ? answer.toLocaleString('en-GB') : JSON.stringify(answer)}</output>
    </>
  )
}

export default {
  Dates: buttonsWithResult({
    birthday: () => pickBirthday(new Date(2000, 0, 31)),
    party: () => pickPartyDate(new Date()),
  }),
  Pictures: () => {
    const [picture, setPicture] = useState<File>()
    const edit = async () => {
      const chosen = await pickPicture()
      setPicture(chosen ? await EditorImagePage.file(chosen) : undefined)
    }
    return (
      <div className="flex items-center gap-16">
        <button className="rounded-w-8 bg-white/10 px-12 py-8 sp-14" onClick={edit}>
          picture
        </button>
        {picture && <img alt={picture.name} src={URL.createObjectURL(picture)} className="size-64" />}
        {picture?.type}
      </div>
    )
  },
  Countries: buttonsWithResult({ country: showCountryPopup }),
} satisfies Examples
