import { formatUSDString } from '#/extension/ex_int'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { inviteIncomeRecordProvider } from './invite_records'
import { InviteeList } from './invitee_list'

/** Page with the money that the user has earned through each invited friend. */
export const RevenueRecordsPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Revenue records')} />
    <InviteeList listOf={inviteIncomeRecordProvider}>
      {({ invitedUserNo, usdCount }) => (
        <>
          <bdi className="text-white/60 sp-12">{tr('ID: {}', invitedUserNo)}</bdi>
          <span className="flex items-center gap-4 sp-12">
            {tr('Cumulative revenue of')}
            <AssetGenImage src="assets/images/ic_others_usd.webp" className="ms-2 size-16" />
            <b className="font-semibold text-[#3ddc97]">{formatUSDString(usdCount ?? 0)}</b>
          </span>
        </>
      )}
    </InviteeList>
  </VomoCommonBGView>
)
