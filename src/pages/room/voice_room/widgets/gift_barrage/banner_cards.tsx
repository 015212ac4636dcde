import type { ReactNode } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import {
  type GameBannerPayload,
  type GameScreenFlyingPayload,
  type GiftBannerPayload,
  LanguageContent,
  type LuckBagBannerPayload,
  type LuckBannerPayload,
} from '#/model/gift/banner'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { leftToRight, tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { BannerBackground } from './gift_barrage_animation'
import { GoldGradientText } from './gold_gradient_text'

interface FrameProps {
  /** URLs of the animations behind the content. The banner flies in when the first of them starts. */
  backgrounds: readonly (string | null | undefined)[]
  /** URL of an animation above the content. */
  front?: string | undefined
  /** Mirrors the animations behind the content in right-to-left languages. */
  isMirrored?: boolean
  children: ReactNode
}

const film = { startAt: 0.25, loop: true, className: 'absolute inset-0' }

const Frame = ({ backgrounds, front, isMirrored, children }: FrameProps) => (
  <>
    <span className={`absolute inset-0 ${isMirrored ? 'rtl:-scale-x-100' : ''}`}>
      {backgrounds.map(
        (src, i) =>
          src &&
          (i ? <VomoEffectPlayer key={i} src={src} {...film} /> : <BannerBackground key={i} src={src} {...film} />),
      )}
    </span>
    {children}
    {front && <VomoEffectPlayer src={front} {...film} />}
  </>
)

interface RowProps {
  avatar: string | null | undefined
  name: string
  picture: string
  children: ReactNode
}

/** The content of most banners: the user's avatar and name, what happened, and a picture. */
const Row = ({ avatar, name, picture, children }: RowProps) => (
  <span className="absolute inset-0 flex items-center gap-8 px-32 text-start">
    <VomoAvatarWidget avatar={avatar} size={32} />
    <span className="min-w-0 flex-1">
      <span dir="auto" className="block truncate font-semibold text-white/90 sp-12">
        {name}
      </span>
      <span className="mt-2 flex items-center gap-4 whitespace-nowrap text-white/60 sp-10">{children}</span>
    </span>
    <VomoNetworkImage src={picture} size={32} />
  </span>
)

const { toggle } = GlobalTextDecoration

/** Banner: a user has sent a valuable gift. */
export function GiftBarrageElement({ banner }: { banner: GiftBannerPayload }) {
  const { sendUserInfo, reviceUserInfo, bannerContentObj, giftName, giftNum, giftPic } = banner
  const { ar, en } = bannerContentObj
  const names = LanguageContent.fromJson(JSON.parse(giftName))
  return (
    <Frame backgrounds={[banner.bannerEffectUrl]} front={banner.upperEffect}>
      <Row avatar={sendUserInfo.avatar} name={sendUserInfo.nick} picture={giftPic}>
        {trWith(
          'send {}',
          <span dir="auto" className="max-w-80 truncate text-white/90">
            {en ? toggle(ar || en, en) : reviceUserInfo?.nick}
          </span>,
        )}
        <span className="max-w-100 truncate font-semibold text-[#fff44d]">{toggle(names.ar, names.en)}</span>
        <span className="font-semibold text-[#fff44d]">{leftToRight(`x${giftNum}`)}</span>
      </Row>
    </Frame>
  )
}

/** Banner: a user has won coins with a lucky gift. */
export const GiftBarrageV2Element = ({ banner }: { banner: LuckBannerPayload }) => (
  <Frame backgrounds={[banner.effectUrl]} isMirrored>
    <span className="absolute start-27 top-31">
      <VomoAvatarWidget avatar={banner.userBaseInfo.avatar} size={40} />
    </span>
    <span className="absolute start-75 top-32 w-104 text-start">
      <span dir="auto" className="block truncate font-bold text-white/90 sp-12">
        {banner.userBaseInfo.nick}
      </span>
      <span className="mt-2 flex items-center gap-4 font-medium sp-11">
        {tr('Win')}
        <span className="text-[#ffd322]">{banner.amount}</span>
        <AssetGenImage src="assets/images/coins_new.png" className="size-12" />
      </span>
    </span>
    <span className="absolute start-183 top-25 flex w-74 flex-col items-center">
      <span dir="ltr" className="flex items-center">
        <GoldGradientText className="mt-7 sp-18">x</GoldGradientText>
        <GoldGradientText className="sp-28" outline>{`${banner.multiply}`}</GoldGradientText>
      </span>
      <span className="font-medium text-[#ffdf01] leading-none text-shadow-[0_1px_3px_black] sp-12">{tr('times')}</span>
    </span>
    <span className="absolute start-277 top-32">
      <VomoNetworkImage src={banner.icon} size={32} />
    </span>
  </Frame>
)

/** Banner: a user has won in a game. */
export function GameBarrageElement({ banner }: { banner: GameBannerPayload }) {
  const { userInfo, icon, nameCopywriting, gold, winMultiple } = banner
  const game = toggle(nameCopywriting.ar, nameCopywriting.en)
  const unit = banner.unit && toggle(banner.unit.ar, banner.unit.en)
  return (
    <Frame backgrounds={['assets/animations/fruitparty_barrage.pag']}>
      <Row avatar={userInfo.avatar} name={userInfo.nick} picture={icon}>
        <span className="truncate">
          {trWith(
            unit ? 'Win {} in {}' : 'got {} reward in {}',
            <b className="font-semibold text-[#ffd699]">
              {unit ? `${gold} ${unit}` : tr('{} times', leftToRight(`x${winMultiple}`))}
            </b>,
            game,
          )}
        </span>
      </Row>
    </Frame>
  )
}

/** Banner: a user has won a grand prize in a game. */
export const GameScreenFlyingBarrageElement = ({ banner }: { banner: GameScreenFlyingPayload }) => (
  <Frame backgrounds={[banner.effectUrl, banner.upperEffect]}>
    <Row avatar={banner.avatar} name={banner.nick ?? ''} picture={banner.icon}>
      <span className="text-white/90">{tr('Win')}</span>
      <b className="bg-[linear-gradient(#fefe16_12%,#fdfefe_31%,#fefe16_49%,#e15d12_86%)] bg-clip-text text-transparent sp-14">
        {formatNumberToThousands(banner.win)}
      </b>
      <span className="text-white sp-12">{tr('coins')}</span>
    </Row>
  </Frame>
)

/** Banner: a user has put up a lucky bag that is announced in all rooms. */
export const LuckBagBarrageElement = ({ banner }: { banner: LuckBagBannerPayload }) => (
  <Frame backgrounds={[banner.effectUrl]} front={banner.upperEffect}>
    <Row avatar={banner.userBaseInfo.avatar} name={banner.userBaseInfo.nick} picture={banner.icon}>
      <span className="truncate font-semibold text-[#ffd699]">
        {toggle(banner.descAr, banner.desc)} {banner.goldCount}
      </span>
    </Row>
  </Frame>
)

interface NobleProps {
  user: BaseUserInfo
  icon: string
  message: string
  background: string
  front: string
}

/** Banner: a user with a noble title has come online, or has risen to a higher title. */
export const AristocracyOnlineElement = ({ user, icon, message, background, front }: NobleProps) => (
  <Frame backgrounds={[background]} front={front}>
    <Row avatar={user.avatar} name={user.nick} picture={icon}>
      <span dir="auto" className="truncate">
        {message}
      </span>
    </Row>
  </Frame>
)
