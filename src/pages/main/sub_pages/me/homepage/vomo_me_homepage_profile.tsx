import type { ReactNode } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { serverNow } from '#/utils/server_clock'
import { DAY } from '#/utils/time'
import { tr } from '#/utils/translate'

/** Tab with the bio of a user, and how long ago they joined. */
export const VomoMeHomepageProfile = ({ user }: { user: BaseUserInfo | null }) =>
  user && (
    <dl className="flex flex-col gap-20 p-16 sp-16">
      <Fact title={tr('Bio')}>{user.userDesc || tr("He/She hasn't set bio yet")}</Fact>
      {user.createTime !== null && <Fact title={tr('Joined')}>{joinedAge(user.createTime)}</Fact>}
    </dl>
  )

const Fact = ({ title, children }: { title: string; children: ReactNode }) => (
  <>
    <dt className="font-semibold">{title}</dt>
    <dd dir="auto" className="whitespace-pre-wrap text-white/70 select-text wrap-anywhere">
      {children}
    </dd>
  </>
)

function joinedAge(createTime: number): string {
  const days = Math.floor((serverNow() - createTime) / DAY)
  return days < 1 ? tr('Today') : tr('{} Days', days)
}
