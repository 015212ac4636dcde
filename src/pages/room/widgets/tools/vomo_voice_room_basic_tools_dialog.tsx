import type { ReactNode } from 'react'
import type { AssetImage } from '#/gen/assets'
import { UserRoomIdentity } from '#/model/room/room_info'
import { router } from '#/router/app_router'
import { BrowserPageRoute } from '#/router/routes'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { luckyBagConfigControllerProvider } from '#/services/room_manager/lucky_bag/lucky_bag_config_controller'
import { charmStatusProvider } from '#/services/room_manager/mic_area/charm_status'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { selfSettingRoomSpeakerMuteStatusProvider } from '#/services/room_manager/rtc/self_setting_room_mute_status'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { useReload, useWatch } from '#/state/use_state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { GameTag } from '#/widgets/game_tag'
import { NetworkImageWidget } from '#/widgets/network_image'
import { chooseRoomMode } from './choose_room_mode'
import { basicTools, partyTools, type RoomTool } from './room_tools'

/** Position number of the banners that the server adds to the section "Basic Tools". */
const MORE_TOOLS = 7

interface Props {
  roomId: string
  close: () => void
}

/** Opens the sheet with all tools of the room: settings, room modes, party tools and games. */
export const VomoVoiceRoomBasicToolsDialog = {
  show: (roomId: string): void =>
    void VomoBottomFloatDialog.show((close) => <Tools roomId={roomId} close={close} />, 'max-h-[80cqh]!', {
      tag: 'VomoVoiceRoomBasicToolsDialog',
      showTitleBar: false,
    }),
}

function Tools({ roomId, close }: Props) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const isStaff = identity !== UserRoomIdentity.audience
  const hasParty = useWatch(luckyBagConfigControllerProvider(roomId)).value?.visible || isStaff
  const functions = functionGameControllerProvider(roomId)
  useWatch(functions)
  useWatch(charmStatusProvider(roomId))
  useWatch(selfSettingRoomSpeakerMuteStatusProvider(roomId))
  const games = useWatch(appBannerProvider(GAMES, roomId)).value?.list ?? []
  const moreTools = useWatch(appBannerProvider(MORE_TOOLS, roomId)).value?.list ?? []
  useReload(appBannerProvider(GAMES, roomId))

  const tileOf = ({ label, icon, off = icon, isForStaff, isOn, staysOpen, onTap }: RoomTool) =>
    (isStaff || !isForStaff) && (
      <RoomToolsItemWidget
        key={label}
        label={tr(label)}
        icon={isOn && !isOn(roomId) ? off : icon}
        isOn={isOn?.(roomId)}
        onClick={() => {
          if (!isOn && !staysOpen?.(roomId)) close()
          void onTap(roomId)
        }}
      />
    )
  return (
    <div className="flex flex-col gap-16 px-16 py-8">
      <Section title={tr('Basic Tools')}>
        {basicTools.map(tileOf)}
        {moreTools.map(({ id, name, pic, routeUrl }) => (
          <RoomToolsItemWidget
            key={id}
            label={name ?? ''}
            picture={pic}
            onClick={() => {
              const url = `${routeUrl}?language=${translation.state.language}&roomId=${roomId}`
              if (routeUrl) void router.push(BrowserPageRoute({ url, hiddenAppBar: false }))
            }}
          />
        ))}
      </Section>
      {isStaff && (
        <Section title={tr('Room Mode')}>
          {functions.getRoomModelList().map(({ title, icon, game }) => (
            <RoomToolsItemWidget
              key={title}
              label={tr(title)}
              icon={icon}
              onClick={async () => {
                if (await chooseRoomMode(roomId, game)) close()
              }}
            />
          ))}
        </Section>
      )}
      {hasParty && <Section title={tr('Party')}>{partyTools.map(tileOf)}</Section>}
      {games.length > 0 && (
        <Section title={tr('Game')}>
          {games.map(({ id, name, pic, routeUrl, tagList }) => (
            <RoomToolsItemWidget
              key={id}
              label={name ?? ''}
              picture={pic}
              tags={tagList}
              onClick={() => {
                close()
                GameBrowserPage.showIfNone(routeUrl)
              }}
            />
          ))}
        </Section>
      )}
    </div>
  )
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h2 className="mb-8 h-25 text-white/90 sp-14">{title}</h2>
    <div className="grid grid-cols-5 gap-10">{children}</div>
  </section>
)

interface ItemProps {
  label: string
  icon?: AssetImage
  /** URL of a picture, for items without an `icon`. */
  picture?: string | null
  tags?: readonly string[] | null
  /** State of a tool that can be switched on and off. Undefined for all others. */
  isOn?: boolean | undefined
  onClick: () => void
}

const RoomToolsItemWidget = ({ label, icon, picture, tags = null, isOn, onClick }: ItemProps) => (
  <button className="flex flex-col items-center gap-6" aria-pressed={isOn} onClick={onClick}>
    <span className="relative flex size-56 items-center justify-center">
      {icon ? (
        <AssetGenImage src={icon} className="size-48" />
      ) : (
        <NetworkImageWidget src={picture} size={48} className="rounded-w-12" />
      )}
      <GameTag tags={tags} className="start-0 top-0 h-18 w-30" />
    </span>
    <span className="line-clamp-2 max-w-full text-center text-white/60 leading-tight sp-12">{label}</span>
  </button>
)
