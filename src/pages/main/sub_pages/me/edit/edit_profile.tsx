import { formatDate } from '#/extension/ex_date'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { act } from '#/services/actions'
import type { Profile } from '#/services/api/user/account'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { isAnimated } from '#/utils/files/is_animated'
import { DAY } from '#/utils/time'
import { tr } from '#/utils/translate'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { EditorImagePage } from '#/widgets/editor_image/editor_image'
import { pickBirthday } from '#/widgets/page_custom_date_picker/vomo_date_picker'
import { pickPicture, uploadPicture } from '#/widgets/pictures/picture_picker'
import { showCenterToast } from '#/widgets/vomo_toast'
import { EditMoreLineInputWidget, EditOneLineInputWidget } from './edit_input_widget'
import { pickGender } from './vomo_edit_gender_popup'

const ADULT = 6575 * DAY
const MOST_BYTES = 5 * 1024 * 1024

/** Saves changes of the signed-in user's profile, and returns whether that was done. */
const save = (changes: Partial<Profile>): Promise<boolean> =>
  act('profile', [changes], (changes) => myUserInfoProvider().modifyUser(changes), { done: tr('Successful') })

/**
 * Lets the user edit their nickname. An empty one isn't saved. If saving fails, the form opens again with the new text.
 */
export async function editNick({ nick }: Pick<BaseUserInfo, 'nick'>): Promise<void> {
  const next = await VomoBottomSheetDialog.show<string>(
    (close) => <EditOneLineInputWidget hint={tr('Nick name')} initial={nick} close={close} />,
    tr('Nick name'),
    'h-180',
  )
  if (next && !(await save({ nick: next }))) await editNick({ nick: next })
}

/**
 * Lets the user edit their bio. An empty text deletes it. If saving another text fails, the form opens again with it.
 */
export async function editBio({ userDesc }: Pick<BaseUserInfo, 'userDesc'>): Promise<void> {
  const signature = await VomoBottomSheetDialog.show<string>(
    (close) => <EditMoreLineInputWidget hint={tr('Add bio')} initial={userDesc} close={close} />,
    tr('Bio'),
    'h-240',
  )
  if (signature === undefined || (!signature && !userDesc)) return
  if (!(await save({ signature })) && signature) await editBio({ userDesc: signature })
}

export async function editGender(): Promise<void> {
  const gender = await pickGender()
  if (gender) await save({ gender })
}

export async function editBirthday({ birthday }: BaseUserInfo): Promise<void> {
  const chosen = await pickBirthday(birthday ? new Date(`${birthday}T00:00`) : new Date(Date.now() - ADULT))
  if (chosen) await save({ birth: formatDate(chosen, 'yyyy-MM-dd') })
}

/**
 * Lets the user choose and save an avatar. A still picture is cropped to a square first. Animated pictures are for VIPs
 * only, and aren't cropped.
 */
export async function editAvatar({ userLevel }: BaseUserInfo): Promise<void> {
  const chosen = await pickPicture(MOST_BYTES)
  if (!chosen) return
  const moves = await isAnimated(chosen)
  if (moves && !userLevel?.vipLevel) return showCenterToast(tr('VIP1 or higher can set GIF avatar'))
  const picture = moves ? chosen : await EditorImagePage.file(chosen)
  const stored = picture && (await uploadPicture(picture, 'me_edit_avatar_upload'))
  if (stored) await save({ avatar: stored.path })
}
