import type { AristocracyPlaqueModel } from '#/model/me/aristocracy'
import { act, ask } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { AsyncStateObject } from '#/state/state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { openUser } from '#/utils/links/open_user'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

const EMPEROR = 6

/** Celebrity titles, which only emperors (the highest nobles) can have. Each title has at most one holder. */
export class AristocracyPlaqueData extends AsyncStateObject<readonly AristocracyPlaqueModel[]> {
  build(): Promise<readonly AristocracyPlaqueModel[]> {
    return CommonApi.getAristocracyPlaque()
  }

  /**
   * Claims a free title for the signed-in user, after they have confirmed it. It replaces the title that they may have.
   * If they aren't an emperor, a message says that they can't have one.
   */
  async getTitle(id: number): Promise<void> {
    const me = (await ask(myUserInfoProvider().ensureLoaded()))?.userBaseInfo
    if (!me) return
    if ((me.userLevel?.aristocracyLevel ?? 0) < EMPEROR) {
      await VomoGeneralDialog.ask({
        headline: tr('You need to reach the rank of nobility: Emperor to get it'),
        cancel: '',
      })
      return
    }
    const hasOne = this.value?.some(({ userSimple }) => userSimple?.uid === me.uid)
    const question = hasOne ? tr('Confirm to replace this title?') : tr('Confirm to get this title?')
    if (!(await VomoGeneralDialog.ask({ headline: question }))) return
    await this.keepAliveDuring(act('title', [id], CommonApi.aristocracyGet))
    this.invalidate() // another user may have been faster, or only the response was lost
    void myUserInfoProvider().syncMyUserInfo()
  }
}
export const aristocracyPlaqueDataProvider = AristocracyPlaqueData.provider('aristocracyPlaqueDataProvider')

/** Page with the celebrity titles and their holders. */
export function VomoCelebriltyTitlePage() {
  const titles = aristocracyPlaqueDataProvider()
  return (
    <div className="flex size-full flex-col bg-[#1a140d] text-white">
      <VomoSimpleAppBar titleStr={tr('Celebrity Badges')} />
      <div className="flex min-h-0 grow flex-col overflow-y-auto pb-[calc(24*var(--w)+env(safe-area-inset-bottom))]">
        <AssetGenImage
          src={`assets/images/celebrilty_title_${translation.state.language}.webp`}
          className="aspect-375/190 w-full shrink-0"
        />
        <Loaded of={titles} empty={<i />}>
          {(titles) => (
            <ul className="grid grid-cols-2 gap-12 px-16 pt-16">
              {titles.map((title) => (
                <Title key={title.id} title={title} />
              ))}
            </ul>
          )}
        </Loaded>
      </div>
    </div>
  )
}

function Title({ title }: { title: AristocracyPlaqueModel }) {
  const { toggle } = GlobalTextDecoration
  const { id, userSimple: holder } = title
  const name = toggle(title.arabicName, title.englishName)
  return (
    <li
      className="flex flex-col items-center gap-14 rounded-w-20 border border-[#ffe2b8]/20 bg-white/5 p-12"
      {...(holder && tap(() => void openUser(holder.uid)))}
    >
      <div className="relative flex h-100 w-full items-center justify-center rounded-w-20 bg-white/5">
        <VomoNetworkImage
          src={toggle(title.arabicImageUrl, title.englishImageUrl)}
          width={116}
          height={80}
          fit="contain"
          error="assets/images/ic_badge_placeholder.png"
        />
        {holder && (
          <span className="absolute top-8 left-8">
            <VomoAvatarWidget avatar={holder.avatar} gender={holder.gender} size={24} alt={holder.nick} />
          </span>
        )}
      </div>
      <h2 className="max-w-full truncate bg-linear-to-r from-gold to-gold-light bg-clip-text font-bold text-transparent sp-15">
        {name}
      </h2>
      {holder ? (
        <span className="flex h-32 w-94 items-center justify-center rounded-full bg-white/10 text-white/60 sp-14">
          {tr('Got')}
        </span>
      ) : (
        <button
          className="reach h-32 w-94 bg-size-[100%_100%] font-semibold text-[#c35100] sp-14"
          style={{ backgroundImage: 'url(assets/images/btn_get.webp)' }}
          onClick={() => aristocracyPlaqueDataProvider().getTitle(id)}
        >
          {tr('Get')}
        </button>
      )}
    </li>
  )
}
