import type { AssetImage } from '#/gen/assets'
import { countries } from '#/model/country/countries'
import { GetSMSPurpose } from '#/model/login/login'
import type { UserAccountModel } from '#/model/me/me_model'
import { showSelectGetCodeType } from '#/pages/login/vomo_choose_popup'
import { router } from '#/router/app_router'
import { EnterCodePageRoute, EnterPhonePageRoute } from '#/router/routes'
import { UseCodePurpose } from '#/router/sms_code'
import { ask } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { vomoSetAccountsSecurityDataProvider } from '#/services/state_manager/vomo_set_accounts_security_data'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { settingBlock } from './setting_element'
import { VomoDeleteAccountPopup } from './vomo_delete_account_popup'

/** Page with the accounts and the phone number for signing in, and the button to delete the account. */
export const VomoSettingAccountSecurityPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Account Security')} />
    <div className="flex min-h-0 grow flex-col gap-32 overflow-y-auto py-10">
      <Loaded of={vomoSetAccountsSecurityDataProvider()} loading={<i className={`h-56 ${settingBlock}`} />}>
        {(accounts) => (
          <div className={settingBlock}>
            {accounts.map((account, i) => (
              <Account key={i} account={account} />
            ))}
          </div>
        )}
      </Loaded>
      <VomoSimpleLightTextButton
        className={`h-54 font-semibold text-[#ffab48] sp-16 ${settingBlock}`}
        onClick={VomoDeleteAccountPopup.show}
      >
        {tr('Delete Account')}
      </VomoSimpleLightTextButton>
    </div>
  </VomoCommonBGView>
)

const google: [string, AssetImage] = ['Google', 'assets/images/ic_account_google.webp']
const kinds: Readonly<Record<number, [name: string, icon: AssetImage]>> = {
  1: ['Facebook', 'assets/images/ic_account_facebook.webp'],
  6: ['Apple', 'assets/images/ic_account_apple.webp'],
}

function Account({ account }: { account: UserAccountModel }) {
  const { bandingType, isPhone, isBanding } = account
  const { areaCode, phone } = phoneOf(account)
  const [name, icon] = isPhone
    ? [tr('Phone'), 'assets/images/ic_account_phone.webp' as const]
    : (kinds[bandingType ?? 0] ?? google)
  return (
    <VomoSimpleLightTextButton
      className="flex h-56 w-full items-center gap-8 px-16 sp-12"
      disabled={!isPhone}
      onClick={() => (isBanding ? changePhone(account) : bindPhone())}
    >
      <AssetGenImage src={icon} className="size-28" />
      <span className="grow truncate text-start font-semibold sp-16">{name}</span>
      {isBanding && <AssetGenImage src="assets/images/ic_fill_selected.webp" className="size-16" />}
      {isBanding ? (
        <bdi>{isPhone ? `+${areaCode} ${phone}` : tr('Bound')}</bdi>
      ) : (
        <span className="text-tips-warn">{tr('UnBound')}</span>
      )}
      {isPhone && <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16" matchTextDirection />}
    </VomoSimpleLightTextButton>
  )
}

const phoneOf = ({ attachCode, accountId }: UserAccountModel) => ({
  areaCode: attachCode ?? '966',
  phone: accountId ?? '',
})

async function bindPhone() {
  const country = await ask(CommonApi.getDefaultCountry())
  if (country) void router.push(EnterPhonePageRoute({ countryISOCode: country.isoCode, isBind: true }))
}

/** Starts a change of the phone number. The user first has to verify the old one with a code. */
async function changePhone(account: UserAccountModel) {
  const { areaCode, phone } = phoneOf(account)
  const getSMSType = await showSelectGetCodeType(areaCode, phone, GetSMSPurpose.verifyBinding)
  if (!getSMSType) return
  const countryISOCode = countries.find(({ dialCode }) => dialCode === `+${areaCode}`)?.isoCode ?? ''
  const purpose = UseCodePurpose.changePhoneVerify
  void router.push(EnterCodePageRoute({ areaCode, phone, purpose, getSMSType, countryISOCode, bind: true }))
}
