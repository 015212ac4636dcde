import { type ReactNode, useState } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import type { findUser } from './find_user'
import { ReceiverCard } from './receiver_card'
import { UserSearch } from './user_search'

interface Options {
  title: string
  /** Gives it to the user on the screen. The sheet closes once that gives true. */
  send: (user: BaseUserInfo) => Promise<boolean>
  /** In place of "Send". */
  action?: string
  find?: typeof findUser
  /** What the price, for instance, is read from: the sheet follows it. */
  source?: Notifier<unknown>
  /** What it is, or costs. Stands under the user. */
  notice?: (user: BaseUserInfo) => ReactNode
  /** Whether the user on the screen can get it. */
  canSend?: () => boolean
}

/** Has the user find somebody by number, make sure of him, and give him something. */
export const VomoSendFriendDialog = {
  show: ({ title, ...options }: Options) =>
    VomoBottomSheetDialog.show((close) => <SendToFriend {...options} close={close} />, title, 'h-auto'),
}

function SendToFriend({
  send,
  action = tr('Send'),
  find,
  source,
  notice,
  canSend,
  close,
}: Omit<Options, 'title'> & { close: () => void }) {
  const [user, setUser] = useState<BaseUserInfo>()
  useWatch(source)
  if (!user) return <UserSearch onFound={setUser} {...(find && { find })} />
  return (
    <div className="flex flex-col gap-12 px-16 pt-12 pb-24">
      <ReceiverCard user={user} />
      {notice?.(user)}
      <VomoGoldButton
        className="mt-12 w-full"
        disabled={canSend?.() === false}
        onClick={async () => (await send(user)) && close()}
      >
        {action}
      </VomoGoldButton>
    </div>
  )
}
