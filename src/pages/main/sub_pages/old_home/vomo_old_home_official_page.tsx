import { envProvider } from '#/config/env'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { oldHomeOfficialProvider } from './vomo_old_home_provider'

/** Page with the official activities. A tap opens the web page of the activity. */
export function VomoOldHomeOfficialPage() {
  const open = (id: number) =>
    LinkHandle.openUrl(`${envProvider().state.webRootUrl}/h5/post-activity/index.html?id=${id}`)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Official')} />
      <div className="flex min-h-0 grow flex-col gap-12 overflow-y-auto px-16 py-8 pb-safe">
        <Loaded of={oldHomeOfficialProvider()}>
          {(list) =>
            list.map(({ id, material, topic, sendUser }) => (
              <button
                key={id}
                className="w-343 shrink-0 overflow-clip rounded-w-15 bg-white text-start text-black"
                onClick={() => open(id)}
              >
                <VomoNetworkImage src={material?.split(',')[0]} width={343} height={150} />
                <span className="flex flex-col gap-8 p-12">
                  <span dir="auto" className="font-semibold sp-15">
                    {topic}
                  </span>
                  <span className="flex items-center gap-8 text-black/60 sp-13">
                    <VomoAvatarWidget avatar={sendUser?.avatar} gender={sendUser?.gender} size={25} />
                    <span dir="auto" className="truncate">
                      {sendUser?.nick}
                    </span>
                  </span>
                </span>
              </button>
            ))
          }
        </Loaded>
      </div>
    </VomoCommonBGView>
  )
}
