import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { whenEmptyData } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { ActivityRow } from './activity_row'
import { oldHomeMyActivityProvider } from './vomo_old_home_provider'

/** The activities that the user has joined. */
export function VomoOldHomeMyActivityPage() {
  const activities = oldHomeMyActivityProvider()
  const state = useWatch(activities)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('My Activity')} />
      <div className="flex min-h-0 grow flex-col gap-10 overflow-y-auto px-16 py-8 pb-safe">
        {whenEmptyData(
          state,
          (list) =>
            list.map((activity) => (
              <ActivityRow key={activity.id} activity={activity} onReturn={() => activities.invalidate()} />
            )),
          { error: () => <p className="pt-100 text-center text-white/60 sp-18">{tr('No data available')}</p> },
        )}
      </div>
    </VomoCommonBGView>
  )
}
