import { useEffect, useEffectEvent, useState } from 'react'
import { formatClock } from '#/extension/ex_int'
import { act, confirmOutcome } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { serverNow } from '#/utils/server_clock'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { useCountdown } from '#/widgets/use_countdown'
import { inviteFriendsDataProvider } from './invite_friends_data'

/**
 * Tells the server which friend has invited the user, by that friend's invite code. Shows the result in a dialog, and
 * returns whether the code was accepted.
 */
async function bind(inviteCode: string): Promise<boolean> {
  const showMessage = (headline: string) =>
    VomoGeneralDialog.ask({ headline, confirm: tr('OK'), cancel: '', buttonAxis: 'vertical' })
  const give = async (inviteCode: string) => {
    const isBound = await confirmOutcome(UserApi.inviteCodeRebind(inviteCode), () =>
      inviteFriendsDataProvider().isBound(),
    )
    if (!isBound) void showMessage(tr('Invite code or ID error'))
    return isBound
  }
  const done = tr('Bind successfully')
  const isBound = await act('invite_code', [inviteCode], give, { done, next: () => showMessage(done) })
  if (!isBound) inviteFriendsDataProvider().invalidate() // another code may have been stored meanwhile
  return isBound
}

interface Props {
  /** Time until which the user can enter a code, in milliseconds since the epoch. */
  end: number
  /** Called when a code was accepted, or when the time is over. */
  onOver: () => void
}

/**
 * Form where the user enters the invite code of the friend who has invited them. Disappears when a code was accepted,
 * or when the time for it is over.
 */
export function CodeEntry({ end, onOver }: Props) {
  const { left } = useCountdown((end - serverNow()) / 1000)
  const [code, setCode] = useState('')
  const [isBound, setBound] = useState(false)
  const isOver = isBound || !left
  const tell = useEffectEvent(onOver)
  useEffect(() => {
    if (isOver) tell()
  }, [isOver])
  if (isOver) return null
  return (
    <form
      className="flex flex-col items-start gap-16 py-4"
      onSubmit={async (event) => {
        event.preventDefault()
        if (code.trim()) setBound(await bind(code.trim()))
      }}
    >
      <p className="flex items-center gap-6 font-medium sp-14">
        <span className="flex h-24 min-w-68 items-center justify-center gap-4 rounded-full bg-tips-warn/10 px-8 text-tips-warn tabular-nums sp-12">
          <AssetGenImage src="assets/images/ic_invite_friends_countdown.webp" className="size-14" matchTextDirection />
          <time>{formatClock(left)}</time>
        </span>
        {tr('Enter Invite Code')}
      </p>
      <div className="flex h-48 w-full gap-12">
        <input
          value={code}
          aria-label={tr('Invitation Code')}
          placeholder={tr('Invitation Code')}
          autoCapitalize="characters"
          className="min-w-0 grow rounded-w-12 bg-main-gray px-16 text-black sp-14 placeholder:text-black/50"
          onChange={({ target }) => setCode(target.value)}
        />
        <button
          disabled={!code.trim()}
          className="min-w-88 rounded-full bg-golden px-16 font-semibold text-on-gold sp-14 disabled:opacity-60"
        >
          {tr('Submit')}
        </button>
      </div>
      <p className="text-white/60 sp-12">{tr('Fill in the invitation code to associate your friends')}</p>
    </form>
  )
}
