import { UserRow } from '#/pages/main/sub_pages/me/user_row'
import { updateBlack } from '#/services/state_manager/people/block'
import { tr } from '#/utils/translate'
import { VomoSimpleDarkTextButton } from '#/widgets/buttons/vomo_simple_dark_text_button'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { vomoMeBlackListDataListProvider } from './vomo_me_black_list_data_list'

/** Page with the users whom the signed-in user has blocked. They can be unblocked here. */
export const VomoMeBackListPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Black List')} />
    <VomoListView list={vomoMeBlackListDataListProvider()} className="pb-safe" end={<VomoNoMoreInformationWidget />}>
      {({ targetUserInfo: user }) => (
        <UserRow
          user={user}
          note={<span className="text-white/60 sp-12">{user.userNo}</span>}
          action={
            <VomoSimpleDarkTextButton
              className="h-32 min-w-76 rounded-w-16 bg-widget-background text-black sp-12"
              onClick={() => updateBlack(user.uid, false)}
            >
              {tr('Remove')}
            </VomoSimpleDarkTextButton>
          }
        />
      )}
    </VomoListView>
  </VomoCommonBGView>
)
