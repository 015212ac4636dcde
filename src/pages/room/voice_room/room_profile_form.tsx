import type { FormEvent, ReactNode } from 'react'
import { isAnimatedImage } from '#/utils/files/is_animated'
import { cutText } from '#/utils/text/characters_of'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { EditorImagePage } from '#/widgets/editor_image/editor_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { pickPicture } from '#/widgets/pictures/picture_picker'
import { TextCount } from '#/widgets/text/text_count'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'
import { showCenterToast } from '#/widgets/vomo_toast'
import { isTooLarge, uploadRoomPicture } from './upload_picture'

const MAX_LENGTH = { title: 20, roomDesc: 200 }
const box = 'mt-12 flex rounded-w-12 bg-white/10 px-16 text-white sp-13 focus-within:bg-white/15'

export interface RoomProfile {
  /** URL of the cover picture. Empty if there is none. */
  avatar: string
  title: string
  roomDesc: string
}

interface Props {
  profile: RoomProfile
  onChanged: (changes: Partial<RoomProfile>) => void
  onConfirm: () => void
  /** Shows an asterisk at each field. The form doesn't check the fields: `onConfirm` must do that. */
  isRequired?: boolean
}

/** A form for a room's cover picture, title and description. Used to create a room and to edit it. */
export function RoomProfileForm({ profile: { avatar, title, roomDesc }, onChanged, onConfirm, isRequired }: Props) {
  const requiredMark = isRequired && <span className="text-tips-warn sp-14"> *</span>
  const confirm = (event: FormEvent) => {
    event.preventDefault()
    onConfirm()
  }
  const chooseAvatar = async () => {
    const avatar = await chooseCover()
    if (avatar) onChanged({ avatar })
  }
  return (
    <form className="flex flex-col px-16 pb-10" onSubmit={confirm}>
      <div className="relative mx-auto mt-16">
        <button
          type="button"
          aria-label={tr('Cover picture')}
          className="relative block size-80 overflow-clip rounded-w-16 active:brightness-90"
          onClick={chooseAvatar}
        >
          {avatar ? (
            <VomoNetworkImage src={avatar} size={80} />
          ) : (
            <AssetGenImage src="assets/images/default_header.webp" className="size-full" />
          )}
          <span className="absolute inset-x-0 bottom-0 flex h-24 items-center justify-center bg-black/50">
            <AssetGenImage src="assets/images/ic_camera.webp" className="h-11 w-13" />
          </span>
        </button>
        <span className="absolute start-full top-1/2 ms-4 -translate-y-1/2">{requiredMark}</span>
      </div>

      <Heading className="mt-32">
        {tr('Room Title')}
        {requiredMark}
      </Heading>
      <div className={`${box} h-44 items-center gap-12`}>
        <input
          aria-label={tr('Room Title')}
          autoComplete="off"
          className="min-w-0 grow self-stretch outline-none"
          value={title}
          onChange={({ target }) => onChanged({ title: cutText(target.value, MAX_LENGTH.title) })}
        />
        <TextCount of={title} limit={MAX_LENGTH.title} />
      </div>

      <Heading className="mt-24">
        {tr('Room Description')}
        {requiredMark}
      </Heading>
      <div className={`${box} min-h-120 flex-col items-end justify-between py-8`}>
        <VomoInputWidget
          aria-label={tr('Room Description')}
          maxLength={undefined}
          className="font-normal outline-none"
          value={roomDesc}
          onChanged={(text) => onChanged({ roomDesc: cutText(text, MAX_LENGTH.roomDesc) })}
        />
        <TextCount of={roomDesc} limit={MAX_LENGTH.roomDesc} />
      </div>

      <VomoEmberButton className="mt-48 w-full">{tr('Confirm')}</VomoEmberButton>
    </form>
  )
}

const Heading = ({ className, children }: { className: string; children: ReactNode }) => (
  <p aria-hidden className={`leading-none text-white/60 sp-12 ${className}`}>
    {children}
  </p>
)

/**
 * Lets the user choose and crop a cover picture, and uploads it. Returns its URL, or undefined if nothing was uploaded.
 */
async function chooseCover(): Promise<string | undefined> {
  const chosen = await pickPicture()
  if (!chosen || (await isAnimated(chosen)) || isTooLarge(chosen)) return
  const picture = await EditorImagePage.file(chosen)
  return picture ? (await uploadRoomPicture(picture, 'create_room_cover_upload'))?.url : undefined
}

/** Checks whether a picture is an animated WebP or PNG. If so, a toast tells the user that it isn't supported. */
async function isAnimated(picture: File): Promise<boolean> {
  const isAnimated = await isAnimatedImage(picture)
  if (isAnimated) showCenterToast(tr('GIF images are not supported'))
  return isAnimated
}
