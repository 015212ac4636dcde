/*
 * Provides the bottom sheet in which a PK is configured and started. The sheet has one tab for
 * each kind of PK, and both tabs edit the same per-room setting object, which the seat picker and
 * the time chooser also use. Changing tabs writes the kind into that setting, and the start button
 * asks the setting to start the PK. The sheet closes after a successful start, or as soon as the
 * room's PK state shows one running.
 */
import { useEffect, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { pkDataProvider, type VomoPKType } from '#/services/room_manager/pk/pk_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { showCenterToast } from '#/widgets/vomo_toast'
import { pkSettingDataProvider } from './pk_setting_data'
import { PkUserAvatar } from './pk_user_avatar'
import { VomoPKMicAreaWidget } from './vomo_pk_mic_area_widget'
import { VomoPkTimeWidget } from './vomo_pk_time_widget'

/** Lets the owner or an admin set up a PK. If one is running, a toast tells them so instead. */
export function showPkSetup(roomId: string): void {
  // This is checked only on opening. A PK that starts later is handled by the effect inside the
  // sheet.
  if (pkDataProvider(roomId).isPking) showCenterToast(tr('PK has already started!'))
  else
    void overlay.show((close) => <VomoPkSettingWidget roomId={roomId} close={close} />, {
      alignment: 'bottom',
      label: tr('Start PK'),
    })
}

interface Props {
  roomId: string
  close: () => void
}
/**
 * The order must match the tab labels below, because the tab index selects the kind from this
 * list.
 */
const types: readonly VomoPKType[] = ['double', 'multi']

function VomoPkSettingWidget({ roomId, close }: Props) {
  const isPking = useWatch(pkDataProvider(roomId), ({ value }) => !!value)
  // Closes the sheet when a PK appears while it is open, for example one started by another admin.
  // It is an effect because closing changes state outside this component, which must not happen
  // during rendering.
  useEffect(() => {
    if (isPking) close()
  }, [isPking, close])
  const [tab, setTab] = useState(0)
  // A list that hasn't loaded counts as 0 seats. With 15 seats the sheet takes 82% of the
  // container's height, with 16 it takes 90%.
  const hasManySeats = useWatch(roomMicDataListProvider(roomId), ({ value }) => (value?.length ?? 0) > 15)
  // Tapping a tab and swiping the pager both end here, so the highlighted tab, the visible page
  // and the kind in the setting change together. Index 1, for instance, selects `multi`.
  const change = (index: number) => {
    setTab(index)
    pkSettingDataProvider(roomId).setPkType(types[index]!)
  }
  return (
    <div
      className={`flex w-full flex-col overflow-clip rounded-t-w-24 bg-linear-to-b from-[#2a1450] to-[#160a2b] pb-safe text-white ${hasManySeats ? 'h-[90cqh]' : 'h-[82cqh]'}`}
    >
      <div className="relative isolate flex h-48 shrink-0 justify-center">
        <AssetGenImage src="assets/images/pk_tab_bar_bg.webp" className="absolute inset-0 -z-1 size-full" />
        <TabBar
          tabs={[tr('1V1 PK'), tr('Multiplayer PK')]}
          index={tab}
          onIndexChange={change}
          tabClassName="h-full px-20 text-white/60 sp-14 aria-selected:font-semibold aria-selected:text-white aria-selected:sp-16"
          mark="mb-4 h-3 w-24 rounded-full bg-linear-to-r from-[#ff4dc7] to-[#479cff]"
        />
      </div>
      <TabPager index={tab} onIndexChange={change}>
        {types.map((type) => (
          <VomoPkSettingContentWidget key={type} roomId={roomId} type={type} close={close} />
        ))}
      </TabPager>
    </div>
  )
}

function VomoPkSettingContentWidget({ roomId, type, close }: Props & { type: VomoPKType }) {
  const setting = pkSettingDataProvider(roomId)
  // The results of both watches are unused: they only cause a new render, in which the current
  // values are read from the provider object. The watch on the seats also serves `Opponents`,
  // which reads the seats without watching them.
  useWatch(setting)
  useWatch(roomMicDataListProvider(roomId))
  const { isChooseAll, count } = setting
  // With fewer than two participants the start button is only dimmed, not disabled, so a tap still
  // calls `onStartPK`. The sheet closes only if that resolves to a truthy value, otherwise it
  // stays open with the choices intact.
  return (
    <>
      <div className="flex min-h-0 grow flex-col gap-16 overflow-y-auto p-16">
        <h2 className="flex items-center justify-between font-semibold sp-14">
          {tr('Choose PK user')}
          {type === 'multi' && (
            <button
              aria-pressed={isChooseAll}
              className="reach flex items-center gap-6 font-normal text-white/80 sp-12"
              onClick={() => setting.onChooseAll()}
            >
              <AssetGenImage
                src={isChooseAll ? 'assets/images/ic_fill_complete.webp' : 'assets/images/ic_pk_unselected.webp'}
                className="size-16"
              />
              {tr('Choose all')}
            </button>
          )}
        </h2>
        {type === 'double' && <Opponents roomId={roomId} />}
        <p className="text-white/60 sp-12">
          {tr('The result of PK is calculated based on the value of the coins received as gifts.')}
        </p>
        <VomoPKMicAreaWidget roomId={roomId} />
        <VomoPkTimeWidget time={setting.state.time} onChangedTime={(time) => setting.onChangedTime(time)} />
      </div>
      <VomoPictureButton
        picture="assets/images/pk_start_btn_bg.webp"
        className={`mx-auto my-12 h-48 w-311 sp-16 ${count < 2 ? 'opacity-50' : ''}`}
        onClick={async () => (await setting.onStartPK()) && close()}
      >
        {tr('Start PK')}
      </VomoPictureButton>
    </>
  )
}

/** The two chosen participants: red on the left, blue on the right. */
function Opponents({ roomId }: { roomId: string }) {
  const { uids } = useWatch(pkSettingDataProvider(roomId))
  return (
    <div dir="ltr" className="relative isolate flex shrink-0 justify-between px-36 py-16">
      <AssetGenImage src="assets/images/double_people_pk_background.webp" className="absolute inset-0 -z-1 size-full" />
      {[0, 1].map((side) => {
        // The setting holds only IDs, so the name and avatar are looked up among the seats. If
        // nobody is chosen for this side, or the user has no seat, `user` is undefined: the avatar
        // gets no user and the caption stays empty, with its fixed height preserving the layout.
        const user = roomMicDataListProvider(roomId).findMicById(uids[side])?.roomUserBaseDto?.userBase
        return (
          <figure key={side} className="flex w-80 flex-col items-center gap-6">
            <PkUserAvatar user={user} size={62} className="border-2 border-white" />
            <figcaption dir="auto" className="h-18 max-w-full truncate sp-12">
              {user?.nick}
            </figcaption>
          </figure>
        )
      })}
    </div>
  )
}
