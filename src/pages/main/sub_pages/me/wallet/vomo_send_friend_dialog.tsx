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
  /**
   * Called when the user taps the button, to send the item to the chosen user. The dialog closes if this resolves to
   * true.
   */
  send: (user: BaseUserInfo) => Promise<boolean>
  /** Label of the button, by default "Send". */
  action?: string
  find?: typeof findUser
  /** State that `notice` and `canSend` read, for example a price. Whenever it changes, the dialog renders again. */
  source?: Notifier<unknown>
  /** Shown below the chosen user, for example the item and its price. */
  notice?: (user: BaseUserInfo) => ReactNode
  /** Returns false to disable the button, for example if the chosen user doesn't need the item. */
  canSend?: () => boolean
}

/** Dialog where the user finds any other user by their number, and sends them something, for example a present. */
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
