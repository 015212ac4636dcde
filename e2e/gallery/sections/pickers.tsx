import { useState } from 'react'
import { overlay } from '../../../src/overlay/overlay'
import { tr } from '../../../src/utils/translate'
import { showCountryPopup } from '../../../src/widgets/country_selector/vomo_country_popup'
import { VomoDatePicker } from '../../../src/widgets/page_custom_date_picker/vomo_date_picker'
import { pickPartyDate } from '../../../src/widgets/page_custom_date_picker/vomo_party_date_picker'
import type { Examples } from '../gallery'
import { opening } from '../opening'

/** Shows the answer under the buttons. */
const asking = (ways: Readonly<Record<string, () => Promise<unknown>>>) => () => {
  const [answer, setAnswer] = useState<unknown>()
  const Buttons = opening(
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
  Dates: asking({
    birthday: () =>
      overlay.show<Date>((close) => <VomoDatePicker initial={new Date(2000, 0, 31)} onClose={close} />, {
        alignment: 'bottom',
        label: tr('Birthday'),
      }),
    party: () => pickPartyDate(new Date()),
  }),
  Countries: asking({ country: showCountryPopup }),
} satisfies Examples
