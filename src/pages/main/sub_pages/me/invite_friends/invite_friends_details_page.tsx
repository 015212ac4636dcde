import { UNKNOWN } from '#/extension/ex_int'
import type { InviteInfo } from '#/model/me/invite'
import { router } from '#/router/app_router'
import { RevenueRecordsRoute } from '#/router/routes'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { HOUR } from '#/utils/time'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { inviteFriendsDetailsProvider, inviteIncomeRecordProvider } from './invite_records'
import { InviteeList } from './invitee_list'

/** Page with the friends whom the user has invited, and when they were last active. */
export function InviteFriendsDetailsPage() {
  const all = inviteFriendsDetailsProvider('')
  useWatch(all)
  const income = inviteIncomeRecordProvider('')
  useWatch(income)
  const isAuditing = deviceDataProvider().state?.isVersionAuditing ?? false
  const openRevenue = async () => {
    await router.push(RevenueRecordsRoute())
    inviteIncomeRecordProvider.existing('')?.invalidate()
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={tr('Invite Details')}
        actions={
          !isAuditing &&
          !!income.total && (
            <button className="px-6 sp-14" onClick={openRevenue}>
              {tr('Record')}
            </button>
          )
        }
      />
      <p className="flex min-h-36 shrink-0 items-center gap-8 bg-[#17ebad]/15 px-16 sp-12">
        <AssetGenImage src="assets/images/invite_friends_icon_exteranl.webp" className="size-18" />
        {tr('A total of {} friends have been invited', all.total ?? UNKNOWN)}
      </p>
      <InviteeList listOf={inviteFriendsDetailsProvider}>
        {(record) => <InviteDetailsItemWidget record={record} showDiamonds={!isAuditing} />}
      </InviteeList>
    </VomoCommonBGView>
  )
}

const InviteDetailsItemWidget = ({ record, showDiamonds }: { record: InviteInfo; showDiamonds: boolean }) => (
  <>
    <span className="flex flex-wrap gap-8 text-white/60 sp-10 *:rounded-w-8 *:bg-white/10 *:px-8 *:py-4">
      <bdi>{tr('ID: {}', record.invitedUserNo)}</bdi>
      <span>{activeTitle(record.activeDays)}</span>
    </span>
    <span className="text-white/60 sp-12">
      {tr('Binding time:')} <bdi>UTC+3 {inUTC3(record.createTime)}</bdi>
    </span>
    {showDiamonds && (
      <b className="flex items-center gap-6 font-semibold text-white/90 sp-16">
        <AssetGenImage src="assets/images/ic_others_diamond.webp" className="size-20" />
        {record.diamond ?? 0}
      </b>
    )}
  </>
)

/** Returns a text that says when a friend was last active, such as "Active 3 days ago". */
const activeTitle = (activeDays: number | null): string =>
  !activeDays ? tr('Active today') : activeDays === 1 ? tr('yesterday') : tr('Active {} days ago', activeDays)

/**
 * Formats a time in the time zone UTC+3. A time without a zone is in UTC+3 already. Returns an empty string if the time
 * is invalid.
 */
export function inUTC3(time: string): string {
  const hasZone = /(Z|[+-]\d\d:?\d\d)$/i.test(time)
  const date = new Date(hasZone ? time : `${time}Z`)
  if (Number.isNaN(+date)) return ''
  return new Date(+date + (hasZone ? 3 * HOUR : 0)).toISOString().slice(0, 16).replace('T', ' ')
}
