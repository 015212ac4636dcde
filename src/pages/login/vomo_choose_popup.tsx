import type { GetSMSPurpose } from '#/model/login/login'
import { overlay } from '#/overlay/overlay'
import { GetSMSType } from '#/router/sms_code'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { requestCode } from './vomo_enter_code_controller'

/**
 * Asks the user how to receive a verification code, and requests it. Resolves to `GetSMSType.none` if the request
 * fails, or to undefined if the user closes the dialog.
 */
export const showSelectGetCodeType = (
  areaCode: string,
  phone: string,
  purpose: GetSMSPurpose,
): Promise<GetSMSType | undefined> =>
  overlay.show<GetSMSType>(
    (close) => (
      <VomoChoosePopup
        onChoose={async (type) => close((await requestCode(areaCode, phone, purpose, type)) ? type : GetSMSType.none)}
      />
    ),
    { backDismiss: false },
  )

const VomoChoosePopup = ({ onChoose }: { onChoose: (type: GetSMSType) => void }) => (
  <div className="flex min-h-240 w-295 flex-col items-center justify-between rounded-w-16 bg-panel px-24 py-40 text-center text-white">
    <h2 className="font-semibold leading-normal sp-16">{tr('Please choose the way to get the verification code')}</h2>
    <VomoEmberButton className="w-215" onClick={() => onChoose(GetSMSType.sms)}>
      {tr('Via SMS')}
    </VomoEmberButton>
  </div>
)
