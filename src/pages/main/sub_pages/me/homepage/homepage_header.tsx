import { useState } from 'react'
import type { UserPageHomeInfoModel } from '#/model/me/me_model'
import { router } from '#/router/app_router'
import { PhotoPreviewPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { Carousel } from '#/widgets/carousel/carousel'
import { PageMarks } from '#/widgets/carousel/page_marks'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCertificatesWidget } from '#/widgets/user/vomo_certificates_widget'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { VomoUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { CoupleDecoration } from './couple_decoration'
import { PageHomeRelationWidget } from './page_home_relation_widget'
import { PartyingPill } from './partying_pill'

interface Props {
  uid: number
  home: UserPageHomeInfoModel
  isOwn: boolean
}

/**
 * Top of a profile page, with the avatar, name and numbers of a user over their photos. A tap on a photo opens it in
 * full screen. The height doesn't change while the profile loads.
 */
export function HomepageHeader({ uid, home, isOwn }: Props) {
  const user = home.userBaseInfo
  return (
    <section className="pointer-events-none relative isolate flex min-h-445 shrink-0 flex-col justify-end gap-6 overflow-clip px-16 pt-[calc(204*var(--w)+var(--top))] pb-4 [&_:is(button,[role=group])]:pointer-events-auto">
      <Photos home={home} />
      <div className="relative flex h-84 shrink-0 items-end">
        <VomoAvatarWidget
          avatar={user?.avatar}
          gender={user?.gender}
          frame={user?.avatarWidget}
          size={84}
          alt={user?.nick ?? ''}
        />
        <CoupleDecoration uid={uid} />
        {user && home.userInRoomInfo && <PartyingPill roomId={home.userInRoomInfo.roomId} uid={user.uid} />}
      </div>
      <div className="relative flex min-h-30 flex-wrap items-center gap-8">
        {user ? (
          <>
            <h1 className="flex min-w-0 max-w-full items-center gap-8 font-semibold sp-20">
              <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="truncate">
                {user.nick}
              </VomoNikeTextWidget>
              <VomoCountryWidget countryCode={user.countryCode} />
              <VomoGenderIcon gender={user.gender} size={18} />
            </h1>
            <VomoCertificatesWidget user={user} />
          </>
        ) : (
          <i className="h-20 w-120 rounded-w-4 bg-white/5" />
        )}
      </div>
      <div className="relative flex h-20">
        {user && (
          <VomoUserIdWidget id={user.userNo} hasPrettyNo={user.hasPrettyNo} showCopy className="text-white sp-12" />
        )}
      </div>
      <div className="relative min-h-42">
        <VomoUserTagsWidget user={user} isOwn={isOwn} />
      </div>
      <div className="relative">
        <PageHomeRelationWidget home={home} isOwn={isOwn} />
      </div>
    </section>
  )
}

function Photos({ home: { userBaseInfo: user, privatePhotoVOS } }: { home: UserPageHomeInfoModel }) {
  const photos = privatePhotoVOS?.map(({ photoUrl }) => photoUrl).filter(Boolean) ?? []
  const [index, setIndex] = useState(0)
  return (
    <div className="absolute inset-x-0 top-0 -z-1 h-470">
      {user?.avatar && (
        <div className="h-280">
          <VomoNetworkImage src={user.avatar} width={375} height={280} error={null} loading="eager" />
        </div>
      )}
      {photos.length > 0 && (
        <div className="absolute inset-0">
          <Carousel index={index} onIndexChange={setIndex} duration={300}>
            {photos.map((photo, i) => (
              <button
                key={photo}
                aria-label={tr('Photo')}
                className="size-full"
                onClick={() => router.push(PhotoPreviewPageRoute({ initialIndex: i, imageUrls: photos }))}
              >
                <VomoNetworkImage src={photo} width={375} height={470} error={null} loading="eager" />
              </button>
            ))}
          </Carousel>
        </div>
      )}
      <div
        className={`pointer-events-none absolute inset-x-0 top-0 bg-linear-to-b from-black/40 to-[#1a0f09] ${photos.length ? 'h-470 via-black/50 via-60%' : 'h-280 via-black/30'}`}
      />
      {photos.length > 0 && <PageMarks count={photos.length} index={index} className="absolute end-16 top-190" />}
    </div>
  )
}
