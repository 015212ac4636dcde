import { useState } from 'react'
import { VomoReportElement } from '#/pages/report/vomo_report_element'
import { usePage } from '#/router/page_stack'
import { act } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { type Text, tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

const reasons: readonly Text[] = [
  'Pornographic vulgar',
  'Violent blood',
  'Political Sensitivity',
  'Advertising soft article',
  'Suspected infringement',
  'Minor',
  'Uncivilized language',
  'Other',
]

interface Props {
  /** Id of the post. */
  id: number
  /** Id of the post's author. */
  targetUid: number
}

/** Page where the user reports a post and chooses a reason from a list. */
export function ReportPage({ id, targetUid }: Props) {
  const page = usePage()
  const [chosen, setChosen] = useState<Text>()
  const submit = async () => {
    const reason = chosen ? tr(chosen) : ''
    const done = tr('The report was successful! We will review and process it within 24 hours.')
    if (await act(`report_moment ${id}`, [id, targetUid, reason], DynamicApi.invitationReport2, { done })) page.close()
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Report')} />
      <div className="min-h-0 grow overflow-y-auto px-16">
        <h2 className="py-12 font-bold sp-20">{tr('Report type')}</h2>
        <div role="radiogroup" aria-label={tr('Report type')}>
          {reasons.map((reason) => (
            <VomoReportElement
              key={reason}
              label={tr(reason)}
              selected={reason === chosen}
              onTap={() => setChosen(reason)}
            />
          ))}
        </div>
      </div>
      <div className="flex shrink-0 justify-center py-16 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
        <VomoGoldButton onClick={submit}>{tr('Submit')}</VomoGoldButton>
      </div>
    </VomoCommonBGView>
  )
}
