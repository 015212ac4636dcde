import { useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { VomoVoiceRoomPartyWidget } from '#/pages/room/voice_room/widgets/party/vomo_voice_room_party_widget'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { tr } from '#/utils/translate'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoSlidingUpWidget } from '#/widgets/dialogs/vomo_sliding_up_widget'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoVoiceRoomUserDetailWidget } from './vomo_voice_room_user_detail_widget'

/** Opens a sheet with the room's profile and parties. The owner and admins can also change its settings there. */
export const VomoVoiceRoomInfoDetailDialog = {
  show: (roomId: string): void =>
    void overlay.show((close) => <VoiceRoomInfoDetailWidget roomId={roomId} close={close} />, {
      alignment: 'bottom',
      tag: 'RoomDetail',
      keepSingle: true,
      label: roomInfoDataProvider(roomId).value?.detailInfo.title,
    }),
}

interface Props {
  roomId: string
  close: () => void
}

function VoiceRoomInfoDetailWidget({ roomId, close }: Props) {
  const [tab, setTab] = useState(0)
  return (
    <VomoSlidingUpWidget
      className="flex h-[80cqh] flex-col overflow-clip rounded-t-w-24 bg-black/90 text-white backdrop-blur-lg"
      onPanelClosed={close}
    >
      <VomoDialogIcon className="mt-8 w-40 bg-white/10" />
      <TabBar
        tabs={[tr('Profile'), tr('Party')]}
        index={tab}
        onIndexChange={setTab}
        className="mx-auto h-44"
        tabClassName="h-full min-w-90 px-12 font-medium text-white/60 sp-14 aria-selected:text-gold"
        mark="h-3 w-15 rounded-full bg-gold"
      />
      <TabPager index={tab} onIndexChange={setTab}>
        <VomoVoiceRoomUserDetailWidget roomId={roomId} close={close} />
        <VomoVoiceRoomPartyWidget roomId={roomId} />
      </TabPager>
    </VomoSlidingUpWidget>
  )
}
