import { useEffect } from 'react'
import { formatClock, UNKNOWN } from '#/extension/ex_int'
import type { UserVipInfoModel, VipInfoModel } from '#/model/me/vip'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { vipInfoProvider } from './vip_info'

const ACTIVE = 1

/** Shows the user's VIP level, how long it lasts, and the progress to the next level. */
export function VipHeaderCard({ vip }: { vip: VipInfoModel | null | undefined }) {
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const user = vip?.userInfo ?? me
  const { level = 0, experience = 0, maxExperience = 0, status = 0 } = vip?.userVipInfo ?? {}
  const isTop = maxExperience === -1
  const progress = isTop ? 1 : Math.min(1, experience / maxExperience || 0)
  return (
    <section className="relative flex h-150 flex-col justify-between p-16">
      <div className="flex items-center gap-12">
        <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} size={56} />
        <div className="min-w-0 grow">
          <h2 className="flex items-center gap-6 font-semibold sp-16">
            <span
              dir="auto"
              className={`truncate ${vip?.userVipInfo ? 'bg-linear-to-r from-gold to-gold-light bg-clip-text text-transparent' : ''}`}
            >
              {user?.nick}
            </span>
            {status === ACTIVE && <AssetGenImage src="assets/images/vip_center_icon.webp" className="h-16" />}
            {user && <VomoGenderIcon gender={user.gender} size={16} />}
            {user && <VomoCountryWidget countryCode={user.countryCode} />}
          </h2>
          <p className={`mt-4 sp-12 ${status === ACTIVE ? 'text-gold' : 'text-white/60'}`}>
            {vip?.userVipInfo ? <Status of={vip.userVipInfo} /> : vip ? tr('Not activated') : UNKNOWN}
          </p>
        </div>
      </div>
      <div>
        <div className="h-5 overflow-clip rounded-full bg-white/20">
          <i
            className="block size-full origin-left rounded-full bg-linear-to-r from-[#ffd9a0] to-[#f08a1d] transition-[scale] duration-500 rtl:origin-right"
            style={{ scale: `${progress} 1` }}
          />
        </div>
        <p className="mt-6 flex justify-between text-white/80 sp-12">
          <bdi>Lv.{vip ? level : UNKNOWN}</bdi>
          <bdi>{vip ? `${experience}/${isTop ? tr('Max') : maxExperience}` : UNKNOWN}</bdi>
        </p>
      </div>
    </section>
  )
}

function Status({ of: { status, endTime, timeProtection } }: { of: UserVipInfoModel }) {
  const counts = status === ACTIVE && !timeProtection
  const left = useSecondsLeft(counts ? endTime : 0)
  const isOver = counts && !left
  useEffect(() => {
    if (isOver) vipInfoProvider().invalidate() // the server knows the new status
  }, [isOver])
  if (status !== ACTIVE) return status ? tr('VIP has expired') : tr('Not activated')
  if (timeProtection) return tr('Valid remaining time: {}', tr('Long-term validity'))
  const days = Math.floor(left / 86_400)
  const time = formatClock(left % 86_400).split(':')
  return tr('Valid remaining time: {}', tr('{}day {}:{}:{}', days, ...time))
}
