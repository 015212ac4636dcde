import { tr } from '#/utils/translate'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoEmptyDataWidget } from '#/widgets/list_view/vomo_empty_data_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { ActivityRow } from './activity_row'
import { oldHomeMyActivityProvider } from './vomo_old_home_provider'

/** Page with the posts about activities that the user has joined. */
export function VomoOldHomeMyActivityPage() {
  const activities = oldHomeMyActivityProvider()
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('My Activity')} />
      <div className="flex min-h-0 grow flex-col gap-10 overflow-y-auto px-16 py-8 pb-safe">
        <Loaded of={activities} empty={<VomoEmptyDataWidget text={tr('No data available')} />}>
          {(list) =>
            list.map((activity) => (
              <ActivityRow key={activity.id} activity={activity} onReturn={() => activities.invalidate()} />
            ))
          }
        </Loaded>
      </div>
    </VomoCommonBGView>
  )
}
