import { useState } from 'react'
import { tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'

const LONGEST = 50

/** Asks for a note to the receiver. Resolves to undefined if the user cancels. */
export const editTransferRemark = (remark: string): Promise<string | undefined> =>
  VomoBottomSheetDialog.show<string>(
    (close) => <VomoTransferRemarkEditor first={remark} close={close} />,
    tr('Transfer instructions'),
    'h-auto',
  )

function VomoTransferRemarkEditor({ first, close }: { first: string; close: (remark?: string) => void }) {
  const [text, setText] = useState(first)
  return (
    <div className="flex flex-col gap-16 px-16 pt-8 pb-16">
      <div className="rounded-w-12 bg-white/10 p-12">
        <VomoInputWidget
          autoFocus
          value={text}
          maxLength={LONGEST}
          dir="auto"
          enterKeyHint="done"
          aria-label={tr('Transfer instructions')}
          placeholder={tr('Add Transfer Instructions')}
          className="placeholder:text-white/60 sp-14"
          onChanged={setText}
        />
        <span className="block text-end text-white/60 sp-12">
          <bdi>
            {text.length}/{LONGEST}
          </bdi>
        </span>
      </div>
      <div className="flex gap-12">
        <button className="h-48 grow basis-0 rounded-full bg-white/10 font-medium sp-16" onClick={() => close()}>
          {tr('Cancel')}
        </button>
        <VomoGoldButton className="w-auto grow basis-0" onClick={() => close(text.trim())}>
          {tr('Confirm')}
        </VomoGoldButton>
      </div>
    </div>
  )
}
