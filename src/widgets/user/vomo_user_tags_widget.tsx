/*
 * Shows the ranks, levels, medals, plaque and certificates of a user in two layouts, which are
 * built from the same small parts. Both layouts first pass their `user` through `useUser`, which
 * accepts a whole user or an id, and render nothing until there is one. The parts then read only
 * the fields that they need. A tap on a certificate leads to `showTagPicDialog`, which can also be
 * called from elsewhere.
 */
import type { ComponentType, ReactNode } from 'react'
import { formatString } from '#/extension/ex_date'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { AttestationTagInfo, UserLevel } from '#/model/me/user_details'
import { router } from '#/router/app_router'
import { LevelPageRoute } from '#/router/routes'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration, trAristocracyUrl } from '#/utils/global_text_decoration'
import { serverNow } from '#/utils/server_clock'
import { DAY } from '#/utils/time'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoDialogConfirmButton } from '#/widgets/dialogs/vomo_dialog_confirm_button'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoTagLvWidget } from './vomo_level'
import { VomoNormalTagWidget } from './vomo_normal_tag_widget'

type User = Pick<BaseUserInfo, 'createTime' | 'userLevel' | 'userWearMedalVOS' | 'tagPicInfos'>

interface Props {
  /** User whose tags are shown, or their id. With an id, the user is loaded first. */
  user: User | number | null | undefined
}

/**
 * Gives both layouts a user object, whichever form the caller has. For an id, the result is
 * undefined until the user is loaded.
 */
function useUser(user: Props['user']): User | null | undefined {
  // React needs the same hooks in each render, so `useWatch` is called even for a user object. It
  // then gets undefined instead of a provider, and nothing is loaded.
  const loaded = useWatch(typeof user === 'number' ? userInfoProvider(user) : undefined)
  return typeof user === 'number' ? loaded?.value?.userBaseInfo : user
}

/**
 * All tags of a user in two rows: first ranks and levels, then medals and certificates. If `isOwn` is true, the levels
 * are links to the level page.
 */
export function VomoUserTagsWidget({ isOwn, ...props }: Props & { isOwn?: boolean }) {
  const user = useUser(props.user)
  if (!user) return null
  // An account counts as new for less than four days, by the server's clock, so a wrong clock on
  // the phone doesn't matter. After 3 days and 23 hours the medal is still there, and after
  // exactly 4 days it is gone. A missing `createTime` counts as 0, which is long ago, so such a
  // user isn't new.
  const isNew = serverNow() - (user.createTime ?? 0) < 4 * DAY
  // The second row is hidden if its three parts render nothing. Otherwise the empty row would
  // still add the column's gap below the first one.
  return (
    <div className="flex flex-col gap-4">
      <div className="flex flex-wrap gap-x-4 gap-y-2">
        <Ranks level={user.userLevel} />
        {isNew && <AssetGenImage src="assets/images/new_user_medal.png" className="h-18" />}
        <Levels level={user.userLevel} Box={isOwn ? LevelLink : Plain} />
      </div>
      <div className="flex flex-wrap gap-6 empty:hidden">
        <Medals user={user} />
        <Plaque level={user.userLevel} />
        <Certificates user={user} />
      </div>
    </div>
  )
}

interface WarpProps extends Props {
  /**
   * Height of the icons and level badges. The plaque doesn't receive it and keeps the default
   * height of its widget.
   */
  iconSize?: number
  showMedals?: boolean
  showTagPictures?: boolean
}

/**
 * Tags of a user, such as ranks and levels, in one row, which wraps. `showMedals` adds their medals, and
 * `showTagPictures` their certificates.
 */
export function WarpUserTagsWidget({ iconSize = 18, showMedals, showTagPictures, ...props }: WarpProps) {
  const user = useUser(props.user)
  if (!user) return null
  return (
    <div className="flex flex-wrap gap-x-3 gap-y-6">
      <Ranks level={user.userLevel} size={iconSize} />
      <Levels level={user.userLevel} size={iconSize} />
      {showMedals && <Medals user={user} size={iconSize} />}
      <Plaque level={user.userLevel} />
      {showTagPictures && <Certificates user={user} size={iconSize} />}
    </div>
  )
}

interface LevelProps {
  level: UserLevel | null
  size?: number
}
interface UserProps {
  user: User
  size?: number
}

/**
 * Without a `size`, both icons get undefined, and so the default height of `VomoNormalTagWidget`.
 */
const Ranks = ({ level, size }: LevelProps) => (
  <>
    <VomoNormalTagWidget icon={level?.vipMedal} height={size} />
    <VomoNormalTagWidget icon={trAristocracyUrl(level)} height={size} />
  </>
)

interface LevelBoxProps {
  /** Index of the tab for this kind of level on the level page. */
  index: number
  children: ReactNode
}

/**
 * Leaves out `index` and adds no element, so the levels can't be tapped and lie directly in the
 * row.
 */
const Plain = ({ children }: LevelBoxProps) => children

/**
 * Opens the level page on the tab of the badge that was tapped, for example tab 1 for charm.
 */
const LevelLink = ({ index, children }: LevelBoxProps) => (
  <button
    className="before:absolute before:inset-x-0 before:-inset-y-10"
    onClick={() => router.push(LevelPageRoute({ initialIndex: index }))}
  >
    {children}
  </button>
)

/**
 * The indexes must agree with the order of the tabs on the level page: 0 is wealth, 1 is charm and
 * 2 is activity. The badges are shown in the opposite order. `Box` decides whether they are links.
 */
const Levels = ({ level, size = 18, Box = Plain }: LevelProps & { Box?: ComponentType<LevelBoxProps> }) => (
  <>
    <Box index={2}>
      <VomoTagLvWidget type="avtive" level={level?.activeLevel} icon={level?.activeLevelIcon} height={size} />
    </Box>
    <Box index={1}>
      <VomoTagLvWidget type="charm" level={level?.charmLevel} icon={level?.charmLevelIcon} height={size} />
    </Box>
    <Box index={0}>
      <VomoTagLvWidget type="wealth" level={level?.wealthLevel} icon={level?.wealthLevelIcon} height={size} />
    </Box>
  </>
)

const Medals = ({ user, size = 18 }: UserProps) =>
  user.userWearMedalVOS?.map(({ id, icon }) => <VomoNetworkImage key={id} src={icon} size={size} error={null} />)

/**
 * The English picture decides whether there is a plaque at all, and `toggle` then chooses among
 * the languages. The check also covers a missing `level`.
 */
const Plaque = ({ level }: LevelProps) =>
  level?.plaqueEn != null && (
    <VomoNormalTagWidget
      icon={GlobalTextDecoration.toggle(level.plaqueAr, level.plaqueEn, { tr: level.plaqueTr, id: level.plaqueId })}
    />
  )

/**
 * The button holds only a picture, so the description is its label for screen readers. The
 * picture's address is the key and has to be unique within the list.
 */
const Certificates = ({ user, size }: UserProps) =>
  user.tagPicInfos?.map((tag) => (
    <button key={tag.tagPic} aria-label={descriptionOf(tag)} onClick={() => showTagPicDialog(tag)}>
      <VomoNormalTagWidget icon={tag.tagPic} height={size} />
    </button>
  ))

const descriptionOf = ({ descAr, descEn, descTr, descId }: AttestationTagInfo) =>
  GlobalTextDecoration.toggle(descAr, descEn, { tr: descTr, id: descId })

/**
 * Shows a dialog with the meaning of a certificate and when it expires. Does nothing if the certificate has no
 * description.
 */
export function showTagPicDialog(tag: AttestationTagInfo): void {
  // The English description decides for all languages, so a certificate that has only an Arabic
  // one opens no dialog.
  if (!tag.descEn) return
  // The button inside the dialog refers to `dialog` before it is assigned. That works because the
  // handler runs only on a tap, after `show` has returned. An `endTime` of null or 0 leaves out
  // the line with the expiry.
  const dialog = VomoGeneralDialog.show({
    title: (
      <div className="flex flex-col items-center gap-10 pt-10 pb-20 text-white/60">
        <VomoNormalTagWidget icon={tag.tagPic} />
        <p className="line-clamp-3 text-center sp-10">{descriptionOf(tag)}</p>
        {tag.endTime !== null && tag.endTime > 0 && (
          <p className="sp-13">
            {tr('Expire')}:<bdi>{formatString(tag.endTime, 'yyyy-MM-dd HH:mm:ss')}</bdi>
          </p>
        )}
      </div>
    ),
    cancel: '',
    confirmWidget: (
      <VomoDialogConfirmButton className="w-235 bg-black font-medium text-white sp-14" onClick={() => dialog.close()}>
        {tr('OK')}
      </VomoDialogConfirmButton>
    ),
  })
}
