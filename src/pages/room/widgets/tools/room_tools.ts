import type { AssetImage } from '#/gen/assets'
import { VomoCharmSetWidget } from '#/pages/room/voice_room/widgets/charm/vomo_charm_set_widget'
import { showLuckyBag } from '#/pages/room/voice_room/widgets/lucky_bag/vomo_lucky_bag_dialog'
import { showPkSetup } from '#/pages/room/voice_room/widgets/pk/vomo_pk_setting_widget'
import { VomoRoomShareChannelWidget } from '#/pages/room/voice_room/widgets/share/vomo_share_channel'
import { router } from '#/router/app_router'
import { ReportPageRoute } from '#/router/routes'
import { GiftBarrageSettingWidget } from '#/services/room_manager/dialogs/gift_barrage_setting_widget'
import { charmStatusProvider } from '#/services/room_manager/mic_area/charm_status'
import { vomoRoomMusicStateControllerProvider } from '#/services/room_manager/music/vomo_room_music_state_controller'
import { pkDataProvider } from '#/services/room_manager/pk/pk_data'
import { selfSettingRoomSpeakerMuteStatusProvider } from '#/services/room_manager/rtc/self_setting_room_mute_status'
import type { Text } from '#/utils/translate'

export interface RoomTool {
  label: Text
  icon: AssetImage
  /** True if only the owner and admins see the tool. */
  isForStaff?: boolean
  /** Returns the current state of a tool that can be switched on and off. Undefined for all other tools. */
  isOn?: (roomId: string) => boolean
  /** Icon of the tool while it is switched off. */
  off?: AssetImage
  /** Whether the sheet stays open after a tap. For tools with `isOn` it always does. */
  staysOpen?: (roomId: string) => boolean
  onTap: (roomId: string) => unknown
}

const ROOM = 1
const speaker = selfSettingRoomSpeakerMuteStatusProvider

/** The section "Basic Tools" in the sheet with the room's tools. The sheet adds further ones from the server. */
export const basicTools: readonly RoomTool[] = [
  {
    label: 'Share',
    icon: 'assets/images/ic_outline_share_white.webp',
    onTap: VomoRoomShareChannelWidget.show,
  },
  {
    label: 'Report',
    icon: 'assets/images/ic_outline_report.webp',
    onTap: (roomId) => router.push(ReportPageRoute({ targetId: Number(roomId), reportType: ROOM })),
  },
  {
    label: 'Music',
    icon: 'assets/images/ic_room_music.webp',
    isForStaff: true,
    onTap: (roomId) => vomoRoomMusicStateControllerProvider(roomId).openPlayerAction(),
  },
  {
    label: 'Charm Counter',
    icon: 'assets/images/ic_charm_on.webp',
    off: 'assets/images/ic_charm_off.webp',
    isForStaff: true,
    isOn: (roomId) => charmStatusProvider(roomId).value ?? false,
    onTap: (roomId) => charmStatusProvider(roomId).updateStatus(),
  },
  {
    label: 'Voice',
    icon: 'assets/images/more_ic_room_voice_on.webp',
    off: 'assets/images/more_ic_room_voice_off.webp',
    isOn: (roomId) => !speaker(roomId).value,
    onTap: (roomId) => speaker(roomId).mute(!speaker(roomId).value),
  },
  {
    label: 'Effect Settings',
    icon: 'assets/images/icon_effec_setting.webp',
    onTap: GiftBarrageSettingWidget.show,
  },
  {
    label: 'Charm set',
    icon: 'assets/images/ic_room_charm_set.webp',
    isForStaff: true,
    onTap: VomoCharmSetWidget.show,
  },
]

/** The section "Party" in the sheet with the room's tools. */
export const partyTools: readonly RoomTool[] = [
  {
    label: 'PK',
    icon: 'assets/images/ic_outline_pk.webp',
    isForStaff: true,
    staysOpen: (roomId) => pkDataProvider(roomId).isPking,
    onTap: showPkSetup,
  },
  {
    label: 'Lucky Box',
    icon: 'assets/images/ic_outline_lucky_bag.webp',
    onTap: showLuckyBag,
  },
]
