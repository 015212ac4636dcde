import type { ReactNode } from 'react'
import { formatDate } from '#/extension/ex_date'
import { UNKNOWN } from '#/extension/ex_int'
import { usePage } from '#/router/page_stack'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useDraft } from '#/services/state_manager/use_draft'
import { useWatch } from '#/state/use_state_object'
import { isAnimatedImage } from '#/utils/files/is_animated'
import { serverNow } from '#/utils/server_clock'
import { cutText } from '#/utils/text/characters_of'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { NetworkImageWidget } from '#/widgets/network_image'
import { pickPartyDate } from '#/widgets/page_custom_date_picker/vomo_party_date_picker'
import { PartyTag } from '#/widgets/party/party_cover'
import { ChosenPicture } from '#/widgets/pictures/chosen_picture'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { TextCount } from '#/widgets/text/text_count'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'
import { useNow } from '#/widgets/use_now'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { gamePartyDetialProvider } from './game_party_detial'
import { editingParty, type PartyPlan, planOf } from './plan_party'
import { VomoSelectTapAlter } from './vomo_select_tap_alter'

const LONGEST = { topic: 50, description: 500 }
const DURATIONS = [30, 60, 90, 120, 150, 180]

/** Form to plan a party, or to change an existing one if `partyId` is given. */
export const GamePartyCreatPage = ({ partyId }: { partyId?: number }) => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={partyId ? tr('Edit Party') : tr('Create Party')} />
    <div className="flex min-h-0 grow flex-col overflow-y-auto">
      {partyId ? <PartyEditor partyId={partyId} /> : <PartyForm />}
    </div>
  </VomoCommonBGView>
)

const PartyEditor = ({ partyId }: { partyId: number }) => (
  <Loaded of={gamePartyDetialProvider(partyId)} part={planOf}>
    {(plan) => <PartyForm first={plan} partyId={partyId} />}
  </Loaded>
)

/** Returns the next full hour, the default start of a new party. */
function nextHour(): number {
  const now = new Date(serverNow())
  return now.setHours(now.getHours() + 1, 0, 0, 0)
}
const newPlan: PartyPlan = { cover: '', topic: '', description: '', beginTime: 0, duration: 30, tags: [] }

function PartyForm({ first = newPlan, partyId }: { first?: PartyPlan; partyId?: number }) {
  const page = usePage()
  const [written, setPlan] = useDraft(`party ${partyId ?? ''}`, first)
  // If the start of a new party passes while the user is still writing, it moves to the next full hour. An existing
  // party keeps its start.
  const beginTime = useNow(() => (partyId || written.beginTime > serverNow() ? written.beginTime : nextHour()))
  const plan = { ...written, beginTime }
  const { cover, topic, description, duration, tags } = plan
  const change = (changes: Partial<PartyPlan>) => setPlan({ ...plan, ...changes })
  const isReady = !!cover && !!topic.trim() && !!description.trim()

  const submit = async () => {
    if (await editingParty(plan, partyId, () => page.close(true))) setPlan(undefined)
  }
  const chooseTime = async () => {
    const chosen = await pickPartyDate(new Date(beginTime))
    if (chosen) change({ beginTime: +chosen })
  }
  const chooseTags = async () => {
    const chosen = await VomoSelectTapAlter.show(tags)
    if (chosen) change({ tags: chosen })
  }
  return (
    <div className="flex flex-col gap-24 px-16 pt-16 pb-safe">
      <OwnRoom />
      <GamePartyCreatItemWidget title={tr('Cover picture')} isNeeded>
        <p className="-mt-4 text-white/60 sp-12">{tr('Format: jpg, png   Size: 622x280')}</p>
        <Cover cover={cover} onChanged={(cover) => change({ cover })} />
      </GamePartyCreatItemWidget>
      <GamePartyCreatItemWidget title={tr('Topic')} isNeeded>
        <div className={`${box} h-48 items-center gap-12`}>
          <input
            aria-label={tr('Topic')}
            dir="auto"
            autoComplete="off"
            enterKeyHint="done"
            placeholder={tr('Please enter your event topic')}
            className="min-w-0 grow self-stretch placeholder:text-white/60"
            value={topic}
            onChange={({ target }) => change({ topic: cutText(target.value, LONGEST.topic) })}
          />
          <TextCount of={topic} limit={LONGEST.topic} />
        </div>
      </GamePartyCreatItemWidget>
      <GamePartyCreatItemWidget title={tr('Description')} isNeeded>
        <div className={`${box} flex-col items-end py-12`}>
          <VomoInputWidget
            aria-label={tr('Description')}
            dir="auto"
            placeholder={tr('Say some details about your event')}
            maxLength={undefined}
            className="font-normal! placeholder:text-white/60"
            value={description}
            onChanged={(text) => change({ description: cutText(text, LONGEST.description) })}
          />
          <TextCount of={description} limit={LONGEST.description} />
        </div>
      </GamePartyCreatItemWidget>
      <GamePartyCreatItemWidget title={tr('Time')} isNeeded>
        <button className={`${box} h-48 items-center gap-8`} onClick={chooseTime}>
          <span className="text-white/60">{tr('Start time:')}</span>
          <span className="grow text-start">{leftToRight(formatDate(new Date(beginTime), 'yyyy-MM-dd HH:mm'))}</span>
          {arrow}
        </button>
        <p className="text-white/60 sp-12">{tr('Duration:')}</p>
        <div className="grid grid-cols-3 gap-10">
          {DURATIONS.map((minutes) => (
            <button
              key={minutes}
              aria-pressed={minutes === duration}
              className="h-40 rounded-w-12 bg-white/10 text-white/60 outline-[#ffd699] sp-13 aria-pressed:text-[#ffd699] aria-pressed:outline"
              onClick={() => change({ duration: minutes })}
            >
              {tr('{} min', minutes)}
            </button>
          ))}
        </div>
      </GamePartyCreatItemWidget>
      <GamePartyCreatItemWidget title={tr('Tag')}>
        <button className={`${box} h-48 items-center gap-12`} onClick={chooseTags}>
          <span className="flex min-w-0 grow gap-12">
            {tags.length ? (
              tags.map((tag) => <PartyTag key={tag.id} tag={tag} />)
            ) : (
              <span className="truncate text-white/60">{tr('Choose tags to attract users')}</span>
            )}
          </span>
          {arrow}
        </button>
      </GamePartyCreatItemWidget>
      <VomoGoldButton className="mb-24 w-full" disabled={!isReady} onClick={submit}>
        {partyId ? tr('Submit') : tr('Create')}
      </VomoGoldButton>
    </div>
  )
}

const box = 'flex w-full rounded-w-12 bg-white/10 px-16 sp-13 focus-within:bg-white/15'
const arrow = <AssetGenImage src="assets/images/icon_arrow_white.webp" matchTextDirection className="size-16" />

interface ItemProps {
  title: string
  isNeeded?: boolean
  children: ReactNode
}

const GamePartyCreatItemWidget = ({ title, isNeeded, children }: ItemProps) => (
  <section className="flex flex-col gap-12">
    <h2 className="font-semibold sp-14">
      {title}
      {isNeeded && <span className="text-tips-warn"> *</span>}
    </h2>
    {children}
  </section>
)

/** The user's own room, in which the party will take place. */
function OwnRoom() {
  const roomId = useWatch(myUserInfoProvider()).value?.userBaseInfo.roomId
  const room = useWatch(roomId ? roomInfoDataProvider(roomId) : undefined)?.value?.detailInfo
  return (
    <div className="flex items-center gap-12">
      <VomoAvatarWidget avatar={room?.avatar} size={56} isCircle={false} />
      <div className="min-w-0">
        <p dir="auto" className="truncate font-semibold sp-14">
          {room?.title}
        </p>
        <p className="text-white/60 sp-12">{tr('ID: {}', room?.roomNo ?? UNKNOWN)}</p>
      </div>
    </div>
  )
}

interface CoverProps {
  cover: PartyPlan['cover']
  onChanged: (cover: File) => void
}

function Cover({ cover, onChanged }: CoverProps) {
  const choose = async () => {
    const [picture] = await showAssetPicker()
    const isAnimated = picture && (await isAnimatedImage(picture).catch(() => true))
    if (picture && !isAnimated) onChanged(picture)
  }
  return (
    <div className="relative">
      <button
        aria-label={tr('Cover picture')}
        className="flex aspect-[343/154] w-full items-center justify-center overflow-clip rounded-w-12 bg-white/10"
        disabled={cover instanceof File}
        onClick={choose}
      >
        {cover instanceof File ? (
          <ChosenPicture file={cover} />
        ) : cover ? (
          <NetworkImageWidget src={cover} className="size-full" />
        ) : (
          <AssetGenImage src="assets/images/ic_outline_plus_white.webp" className="size-32 opacity-60" />
        )}
      </button>
      {cover && (
        <VomoIconButton
          icon="assets/images/ic_edit_photo.webp"
          label={tr('Cover picture')}
          className="absolute! end-8 top-8 size-24"
          onClick={choose}
        />
      )}
    </div>
  )
}
