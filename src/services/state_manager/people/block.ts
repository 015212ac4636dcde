import { act } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { Notifier } from '#/state/notifier'
import { tr } from '#/utils/translate'

/** The latest change of the signed-in user's block list. Lists of users and posts listen to this. */
export const lastBlockChange = new Notifier<{ uid: number; isBlack: boolean } | null>(null)

/** Blocks or unblocks a user. Returns whether that was done. */
export function updateBlack(uid: number, isBlack: boolean): Promise<boolean> {
  const change = async (uid: number, isBlack: boolean) => {
    await UserApi.updateBlack(uid, isBlack)
    lastBlockChange.state = { uid, isBlack }
  }
  return act(`block ${uid}`, [uid, isBlack], change, { done: isBlack ? tr('Blocked') : tr('canceled') })
}
