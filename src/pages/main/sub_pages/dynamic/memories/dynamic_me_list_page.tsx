import { formatTimeString } from '#/extension/ex_date'
import type { DynamicListBeanModel, DynamicListModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { MomentPages } from '#/pages/main/sub_pages/dynamic/moments'
import { DynamicApi } from '#/services/api/dynamic_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

/**
 * List of posts: those of one user within a period if `isFetchByTime` is true, otherwise those of all users near a
 * place.
 */
export class VomoDynamicMeListProvider extends MomentPages {
  constructor(
    readonly isFetchByTime: boolean,
    readonly targetUid: number,
    readonly startTime: string,
    readonly endTime: string,
    readonly longitude: number,
    readonly latitude: number,
  ) {
    super()
  }

  protected load(pageNum: number): Promise<DynamicListModel> {
    const { isFetchByTime, targetUid, startTime, endTime, pageSize } = this
    return isFetchByTime
      ? DynamicApi.invitationGetList({ pageNum, pageSize, targetUid, status: 0, startTime, endTime })
      : DynamicApi.invitationGetMapList(pageNum, pageSize, this)
  }
}
const vomoDynamicMeListProviderProvider = VomoDynamicMeListProvider.provider('vomoDynamicMeListProviderProvider')

interface Props {
  isFetchByTime: boolean
  startTime: string
  endTime: string
  longitude: number
  latitude: number
}

/**
 * List of the signed-in user's posts within a period, for example a day of the calendar. If `isFetchByTime` is false,
 * it shows the posts of all users near a place instead.
 */
export function DynamicMeListPage({ isFetchByTime, startTime, endTime, longitude, latitude }: Props) {
  const uid = authenticationUIDProvider().value ?? 0
  const list = vomoDynamicMeListProviderProvider(isFetchByTime, uid, startTime, endTime, longitude, latitude)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Dynamic')} />
      <VomoListView list={list} className="px-16" end={<i className="h-60 shrink-0" />}>
        {(moment) => <Entry moment={moment} onClick={() => void openMoment(moment)} />}
      </VomoListView>
    </VomoCommonBGView>
  )
}

/** A post in the list, with its address, time and all its pictures. */
const Entry = ({ moment, onClick }: { moment: DynamicListBeanModel; onClick: () => void }) => (
  <button className="block w-full pt-18 text-start" onClick={onClick}>
    <span dir="auto" className="block truncate font-bold sp-15">
      {moment.address}
    </span>
    <time dir="ltr" className="block pt-4 pb-12 text-[#a4a4a4] sp-13 rtl:text-end">
      {formatTimeString(moment.createTime)}
    </time>
    <span className="flex flex-wrap gap-8">
      {moment.material?.split(',').map((material, i) => (
        <span key={i} className="relative size-108 overflow-clip rounded-w-16">
          <MomentCover moment={{ ...moment, material }} size={108} play="size-32" />
          <span className="absolute start-4 bottom-4">
            <NetworkImageWidget src={moment.sendUser?.avatar} size={30} className="rounded-full" />
          </span>
        </span>
      ))}
    </span>
  </button>
)
