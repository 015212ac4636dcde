import { formatNumberToThousands } from '#/extension/ex_int'
import type { AssetImage } from '#/gen/assets'
import type { VipBlockModel } from '#/model/me/vip'
import { findUser } from '#/pages/main/sub_pages/me/wallet/find_user'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { act, ask, confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showCenterToast } from '#/widgets/vomo_toast'
import { Ban } from './vip_info'

/**
 * Buttons for VIPs: from level 4 on, one to give VIP experience cards to other users, and from level 6 on, one to lift
 * the ban of another user.
 */
export function VipGifts({ level }: { level: number }) {
  const { language } = translation.state
  const entry = (picture: AssetImage, label: string, onTap: () => void) => (
    <button className="reach" onClick={onTap}>
      <AssetGenImage src={picture} alt={label} className="h-26" />
    </button>
  )
  return (
    <div className="absolute start-0 top-12 z-1 flex flex-col items-start gap-12">
      {level >= 6 && entry(`assets/images/lifting_the_ban_${language}.webp`, tr('Lifting the ban'), liftBan)}
      {level >= 4 && entry(`assets/images/vip_experience_card_${language}.webp`, tr('VIP Experience Card'), giveCard)}
    </div>
  )
}

async function giveCard(): Promise<void> {
  const count = await ask(countCards())
  if (count === 0) showCenterToast(tr('Insufficient quantity'))
  if (!count) return
  void VomoSendFriendDialog.show({
    title: tr('VIP Experience Card'),
    async find(id) {
      const user = await findUser(id)
      const isVip = typeof user !== 'string' && (user.userLevel?.vipLevel ?? 0) > 0
      return isVip ? tr('VIP experience cards can only be sent to users who are not VIP') : user
    },
    send: ({ uid }) => act('experience_card', [uid], giveExperienceCard, { done: tr('Success') }),
  })
}

const countCards = async () => (await UserApi.getGiveExperienceCard()).data ?? 0

/**
 * Gives a VIP experience card to a user, and returns whether that was done. Returns false if no card is left. If the
 * response was lost, a lower number of cards shows that one was given.
 */
async function giveExperienceCard(uid: number): Promise<boolean> {
  const count = await countCards()
  if (!count) showCenterToast(tr('Insufficient quantity'))
  return count > 0 && confirmOutcome(UserApi.giveExperienceCard(uid), async () => (await countCards()) < count)
}

function liftBan() {
  const ban = new Ban(null)
  void VomoSendFriendDialog.show({
    title: tr('Lifting the ban'),
    action: tr('Confirm'),
    async find(userNo) {
      return (await ban.find(userNo))?.userInfo ?? tr('User does not exist')
    },
    source: ban,
    notice: () => ban.state && <BanNotice ban={ban.state} />,
    canSend: () => ban.isOn,
    send: ({ uid }) => ban.lift(uid),
  })
}

const BanNotice = ({ ban: { status, coins } }: { ban: VipBlockModel }) =>
  status === 1 ? (
    <div className="rounded-w-12 bg-[#fff9f2] p-12 text-[#b35f00] sp-14">
      {tr('Unbanning this user requires payment of gold coins')}
      <p className="mt-4 flex items-center gap-6 font-bold sp-16">
        <AssetGenImage src="assets/images/icon_coin.webp" className="size-20" />
        <bdi>{formatNumberToThousands(coins)}</bdi>
      </p>
    </div>
  ) : (
    <p className="rounded-w-12 bg-[#e8fdf7] p-12 text-[#087a57] sp-14">{tr('Status is normal, no need to unblock')}</p>
  )
