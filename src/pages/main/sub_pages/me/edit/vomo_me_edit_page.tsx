import type { ReactNode } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { UnderReview } from '#/pages/main/sub_pages/me/album/under_review'
import { router } from '#/router/app_router'
import { MeAlbumPageRoute, PhotoPreviewPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { countryNameOf, supportedCountryProvider } from '#/widgets/country_selector/country_popup_provider'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { editAvatar, editBio, editBirthday, editGender, editNick } from './edit_profile'
import { meEditControllerProvider } from './me_edit_controller'

/** Page where the signed-in user edits their profile. Each change is saved at once. */
export const VomoMeEditPage = () => (
  <VomoCommonBGView>
    <VomoSimpleAppBar titleStr={tr('Edit Profile')} />
    <div className="flex min-h-0 grow flex-col gap-10 overflow-y-auto pb-[calc(24*var(--w)+env(safe-area-inset-bottom))]">
      <Loaded of={myUserInfoProvider()}>{({ userBaseInfo }) => <Profile user={userBaseInfo} />}</Loaded>
    </div>
  </VomoCommonBGView>
)

const block = 'flex shrink-0 flex-col bg-linear-to-b from-[#3a2414] to-[#2a1a0e] px-16'

function Profile({ user }: { user: BaseUserInfo }) {
  const vipLevel = user.userLevel?.vipLevel ?? 0
  const code = user.countryCode ?? 'SA'
  const countryName = countryNameOf(code, useWatch(supportedCountryProvider()).value)
  const gender = user.gender === 1 ? tr('Male') : user.gender === 2 ? tr('Female') : tr('Unknown')
  return (
    <>
      <section className={block}>
        <Row
          label={tr('Profile Photo')}
          note={vipLevel >= 1 ? tr('You can set GIF avatar') : tr('VIP1 or higher can set GIF avatar')}
          onTap={() => editAvatar(user)}
        >
          <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={40} />
        </Row>
        <Album note={vipLevel >= 2 ? tr('You can set GIF album') : tr('VIP2 or higher can set GIF album')} />
      </section>
      <section className={block}>
        <Row label={tr('ID')}>{user.userNo}</Row>
        <Row label={tr('Nick name')} onTap={() => editNick(user)}>
          {user.nick}
        </Row>
        <Row label={tr('Gender')} onTap={user.gender ? undefined : editGender} hasArrow>
          {gender}
        </Row>
        <Row label={tr('Date of birth')} onTap={() => editBirthday(user)}>
          {user.birthday ?? tr('Not set')}
        </Row>
        <Row label={tr('Country')}>
          <span className="flex items-center gap-8">
            <VomoCountryWidget countryCode={code} className="h-24 w-34 rounded-w-4" />
            {countryName}
          </span>
        </Row>
      </section>
      <section className="flex flex-col gap-12 px-16 pt-6">
        <h2 className="font-medium sp-14">{tr('Bio')}</h2>
        <button
          className={`flex h-120 items-start overflow-clip rounded-w-12 bg-white/10 p-16 text-start whitespace-pre-wrap sp-14 wrap-anywhere ${user.userDesc ? '' : 'text-white/60'}`}
          onClick={() => editBio(user)}
        >
          <span dir="auto" className="min-w-0">
            {user.userDesc || tr('Click here to edit your bio...')}
          </span>
        </button>
      </section>
    </>
  )
}

interface RowProps {
  label: string
  note?: string
  onTap?: (() => void) | undefined
  hasArrow?: boolean
  /** Current value of the field, for example the nickname. */
  children: ReactNode
}

const Arrow = () => (
  <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16 shrink-0" matchTextDirection />
)

const Row = ({ label, note, onTap, hasArrow = onTap !== undefined, children }: RowProps) => (
  <button className="flex min-h-56 items-center gap-8 py-8 text-start sp-14" disabled={!onTap} onClick={onTap}>
    <span className="grow">
      <span className="whitespace-nowrap">{label}</span>
      {note && <Note>{note}</Note>}
    </span>
    <span dir="auto" className="min-w-0 truncate text-white/60">
      {children}
    </span>
    {hasArrow && <Arrow />}
  </button>
)

const Note = ({ children }: { children: ReactNode }) => <span className="block text-gold sp-11">{children}</span>

function Album({ note }: { note: string }) {
  const { value: album } = useWatch(meEditControllerProvider())
  const photos = album?.privatePhotoVOS ?? []
  const urls = photos.map(({ photoUrl }) => photoUrl).filter(Boolean)
  return (
    <div {...tap(() => router.push(MeAlbumPageRoute()))} className="flex flex-col pt-8 pb-10 sp-14">
      <div className="flex min-h-40 items-center gap-8">
        <span className="grow">
          {album ? tr('Album({}/{})', photos.length, album.photoMaxAmount) : tr('Album')}
          <Note>{note}</Note>
        </span>
        {album && !photos.length && <span className="shrink-0 text-white/60">{tr('Not set')}</span>}
        <Arrow />
      </div>
      {photos.length > 0 && (
        <div className="mt-10 grid max-h-172 grid-cols-4 gap-8 overflow-y-auto">
          {photos.map(({ id, photoUrl, status }) => (
            <button
              key={id}
              aria-label={tr('Photo')}
              className="aspect-square overflow-clip rounded-w-8"
              onClick={() =>
                router.push(PhotoPreviewPageRoute({ initialIndex: urls.indexOf(photoUrl), imageUrls: urls }))
              }
            >
              <VomoNetworkImage src={photoUrl} width={80} height={80} className="size-full" />
              {status === 1 && <UnderReview />}
            </button>
          ))}
        </div>
      )}
    </div>
  )
}
