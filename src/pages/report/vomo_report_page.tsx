import { useState } from 'react'
import { usePage } from '#/router/page_stack'
import { act } from '#/services/actions'
import { useDraft } from '#/services/state_manager/use_draft'
import { type Text, tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { ChosenPicture } from '#/widgets/pictures/chosen_picture'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { sendReport } from './send_report'
import { VomoReportElement } from './vomo_report_element'

/** Reasons for a report, in the order of the server, which numbers them from 1. */
const reasons: readonly Text[] = ['Pornogtaphy', 'Religion', 'Politics', 'Legality', 'Other']
const MOST_PICTURES = 4
const LONGEST = 200

interface Props {
  /** Id of the room or of the user. */
  targetId: number
  /** 1 for a room, 2 for a user. */
  reportType: number
}

/** Form to report a room or a user, with a description and pictures. */
export function VomoReportPage({ targetId, reportType }: Props) {
  const page = usePage()
  const [reason, setReason] = useState<Text>()
  const [description, setDescription] = useDraft(`report ${reportType} ${targetId}`, '')
  const [pictures, setPictures] = useState<readonly File[]>([])

  const submit = async () => {
    if (!reason) return showCenterToast(tr('Please select a report type'))
    const categoriesList = [reasons.indexOf(reason) + 1]
    const report = { reportType, reportId: targetId, categoriesList, description }
    const ending = { done: tr('Report success'), close: () => page.close() }
    if (await act(`report ${reportType} ${targetId}`, [report, pictures], sendReport, ending)) setDescription(undefined)
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Report')} />
      <div className="flex min-h-0 grow flex-col overflow-y-auto px-16 pb-[calc(24*var(--w)+env(safe-area-inset-bottom))] *:shrink-0">
        <div role="radiogroup" aria-label={tr('Report')}>
          {reasons.map((other) => (
            <VomoReportElement
              key={other}
              label={tr(other)}
              selected={other === reason}
              onTap={() => setReason(other === reason ? undefined : other)}
            />
          ))}
        </div>
        <h2 className="pt-24 pb-12 font-semibold sp-16">{tr('Description')}</h2>
        <div className="rounded-w-12 bg-white/10 p-12 sp-14">
          <VomoInputWidget
            dir="auto"
            value={description}
            maxLength={LONGEST}
            aria-label={tr('Description')}
            placeholder={tr('Please describe your problem in detail')}
            className="placeholder:text-white/60"
            onChanged={setDescription}
          />
          <p dir="ltr" className="text-end text-white/60 sp-12 rtl:text-start">
            {description.length}/{LONGEST}
          </p>
        </div>
        <h2 className="pt-24 font-semibold sp-16">
          {tr('Screenshot')} <bdi>{`(${pictures.length}/${MOST_PICTURES})`}</bdi>
        </h2>
        <p className="pt-4 pb-12 text-white/60 sp-12">{tr('A screenshot of your problem is prefrered')}</p>
        <Pictures of={pictures} onChanged={setPictures} />
        <VomoGoldButton className="mt-40" disabled={!reason && !description} onClick={submit}>
          {tr('Submit')}
        </VomoGoldButton>
      </div>
    </VomoCommonBGView>
  )
}

interface PicturesProps {
  of: readonly File[]
  onChanged: (pictures: readonly File[]) => void
}

function Pictures({ of: pictures, onChanged }: PicturesProps) {
  const add = async () => onChanged([...pictures, ...(await showAssetPicker(MOST_PICTURES - pictures.length))])
  return (
    <div className="flex gap-12">
      {pictures.map((picture, i) => (
        <div key={`${picture.name} ${picture.lastModified} ${i}`} className="relative size-76">
          <ChosenPicture file={picture} alt={picture.name} className="size-full rounded-w-12" />
          <VomoIconButton
            icon="assets/images/ic_app_close.webp"
            label={tr('Remove')}
            className="absolute! end-0 top-0 size-16"
            onClick={() => onChanged(pictures.filter((other) => other !== picture))}
          />
        </div>
      ))}
      {pictures.length < MOST_PICTURES && (
        <VomoIconButton icon="assets/images/ic_add_image.webp" label={tr('Album')} className="size-76" onClick={add} />
      )}
    </div>
  )
}
