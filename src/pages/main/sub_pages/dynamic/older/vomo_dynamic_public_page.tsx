import { type ReactNode, useState } from 'react'
import { formatDate } from '#/extension/ex_date'
import { isPosted } from '#/pages/main/sub_pages/dynamic/compose/dynamic_public_controller'
import { PlaceRow } from '#/pages/main/sub_pages/dynamic/compose/place_row'
import { postPlaceProvider } from '#/pages/main/sub_pages/dynamic/compose/post_place'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { today } from '#/pages/main/sub_pages/dynamic/month_grid'
import { uploadMedia } from '#/pages/main/sub_pages/dynamic/upload_media'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { PhotoPreviewPageRoute, VideoPreviewPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { useDraft } from '#/services/state_manager/use_draft'
import { useWatch } from '#/state/use_state_object'
import { VomoFileUtil } from '#/utils/files/vomo_file_util'
import { MINUTE } from '#/utils/time'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { pickDateTime } from '#/widgets/page_custom_date_picker/pick_date_time'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'

const MOST_PICTURES = 9
/** Shortest duration of an activity, in milliseconds. */
const MIN_DURATION = 15 * MINUTE
const typeOf = ([first]: readonly string[]) =>
  first && VomoFileUtil.getFileType(first) !== 'image' ? MomentType.video : MomentType.picture
const formatTime = (time: Date | undefined) => (time ? formatDate(time, 'yyyy-MM-dd HH:mm') : '')

interface Props {
  /** Address of a picture or video that is already uploaded. The user can remove it from the post. */
  fileUrl?: string
  /** Kind of the post. An activity (`ACTIVITY`) has a topic, a description and a time, all others only have a text. */
  label: number
}

/** Form for an activity or another kind of post, such as food or travel, with up to 9 pictures or one video. */
export function VomoDynamicPublicPage({ fileUrl, label }: Props) {
  const page = usePage()
  const isActivity = label === ACTIVITY
  const { place, address } = useWatch(postPlaceProvider())
  const [media, setMedia] = useDraft<readonly string[]>(`post media ${fileUrl}`, fileUrl ? [fileUrl] : [])
  const [text, setText] = useDraft('post text', '')
  const [topic, setTopic] = useDraft('post topic', '')
  const [description, setDescription] = useDraft('post description', '')
  const [start, setStart] = useState<Date>()
  const [end, setEnd] = useState<Date>()

  const missing = (): Text | undefined => {
    if (!place) return 'Location not obtained'
    if (isActivity && !start) return 'Please select start time'
    if (isActivity && !end) return 'Please select end time'
    return media.length ? undefined : 'Please upload at least one picture or one video'
  }
  /** Sets the start of the activity, and clears its end unless that is later than the new start. */
  const begin = (time: Date) => {
    setStart(time)
    setEnd((end) => (end && end > time ? end : undefined))
  }
  const release = async () => {
    const lack = missing()
    if (lack) return showCenterToast(tr(lack))
    const material = media.join()
    const post = {
      context: isActivity ? null : text,
      material,
      type: typeOf(media),
      longitude: place?.longitude ?? 0,
      latitude: place?.latitude ?? 0,
      address,
      label,
      topic: isActivity ? topic : null,
      description: isActivity ? description : null,
      stime: start ? `${formatTime(start)}:00` : '',
      etime: end ? `${formatTime(end)}:00` : '',
    }
    const own = () => DynamicApi.getPostList(authenticationUIDProvider().value ?? 0)
    const send = (moment: typeof post) => isPosted(DynamicApi.invitationSend2(moment), material, own)
    const done = tr('The platform will review and approve it as soon as possible, please wait')
    if (!(await act(`post ${material}`, [post], send, { done, close: () => page.close(true) }))) return
    for (const forget of [setMedia, ...(isActivity ? [setTopic, setDescription] : [setText])]) forget(undefined)
  }
  const field = 'rounded-w-12 bg-white/10 p-12 sp-14 placeholder:text-white/60'
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar />
      <div className="flex min-h-0 grow flex-col gap-16 overflow-y-auto p-16">
        {!isActivity && (
          <VomoInputWidget
            dir="auto"
            value={text}
            maxLength={1000}
            placeholder={tr('Please enter the content')}
            className={field}
            onChanged={setText}
          />
        )}
        <MediaGrid media={media} onChange={setMedia} />
        <PlaceRow />
        {isActivity && (
          <>
            <Block title="Topic">
              <input
                dir="auto"
                value={topic}
                maxLength={200}
                placeholder={tr(' Please enter the topic')}
                className={`w-full ${field}`}
                onChange={({ target }) => setTopic(target.value)}
              />
            </Block>
            <Block title="Description">
              <VomoInputWidget
                dir="auto"
                value={description}
                maxLength={1000}
                placeholder={tr(' Please enter the description')}
                className={field}
                onChanged={setDescription}
              />
            </Block>
            <Block title="Time">
              <TimeRow title="Start Time" time={start} earliest={today()} onChange={begin} />
              <TimeRow
                title="End Time"
                time={end}
                earliest={new Date(+(start ?? today()) + MIN_DURATION)}
                onChange={setEnd}
              />
            </Block>
          </>
        )}
      </div>
      <div className="flex shrink-0 justify-center py-12 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
        <VomoGoldButton onClick={release}>{tr('Release')}</VomoGoldButton>
      </div>
    </VomoCommonBGView>
  )
}

const Block = ({ title, children }: { title: Text; children: ReactNode }) => (
  <section className="flex flex-col gap-8">
    <h2 className="font-semibold sp-15">{tr(title)}</h2>
    {children}
  </section>
)

interface TimeProps {
  title: 'Start Time' | 'End Time'
  time: Date | undefined
  earliest: Date
  onChange: (time: Date) => void
}

function TimeRow({ title, time, earliest, onChange }: TimeProps) {
  const choose = async () => {
    const chosen = await pickDateTime(tr(title), time ?? earliest, earliest)
    if (chosen) onChange(chosen)
  }
  return (
    <button className="flex h-44 items-center justify-between rounded-w-12 bg-white/10 px-12 sp-14" onClick={choose}>
      {tr(title)}
      <bdi>{formatTime(time)}</bdi>
    </button>
  )
}

interface MediaProps {
  media: readonly string[]
  onChange: (media: readonly string[]) => void
}

/** Lets the user add up to 9 pictures, or one video. */
function MediaGrid({ media, onChange }: MediaProps) {
  const hasFilm = typeOf(media) === MomentType.video
  const add = async () => {
    const [file] = await showAssetPicker(1, !media.length)
    const stored = file && (await uploadMedia([file], 'dynamic_publish_upload'))
    if (stored) onChange([...stored, ...media])
  }
  const open = (initialIndex: number) =>
    router.push(
      hasFilm
        ? VideoPreviewPageRoute({ videoUrl: media[0] })
        : PhotoPreviewPageRoute({ initialIndex, imageUrls: media }),
    )
  return (
    <div className="grid grid-cols-3 gap-8">
      {media.map((address, i) => (
        <div key={address} className="relative aspect-square">
          <button aria-label={tr('preview')} className="size-full overflow-clip rounded-w-10" onClick={() => open(i)}>
            <MomentCover moment={{ type: typeOf(media), material: address }} size={109} play="size-35" />
          </button>
          <VomoIconButton
            icon="assets/images/album_delete.png"
            label={tr('Delete')}
            className="absolute! -end-4 -top-4 size-22"
            onClick={() => onChange(media.filter((other) => other !== address))}
          />
        </div>
      ))}
      {!hasFilm && media.length < MOST_PICTURES && (
        <button
          aria-label={tr('Album')}
          className="flex aspect-square items-center justify-center rounded-w-10 bg-white/10"
          onClick={add}
        >
          <AssetGenImage src="assets/images/icon_photo_add.png" className="size-36" />
        </button>
      )}
    </div>
  )
}
