import type { EnterRoomResp } from '#/model/room/room_info'
import { overlay } from '#/overlay/overlay'
import { wakeLock } from '#/platform/wake_lock'
import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { visits } from '#/services/api/room/visits'
import { HttpError } from '#/services/http/http_client'
import { ReplyCode } from '#/services/http/reply_code'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { appDeviceProvider } from '#/services/state_manager/phone/runtime_info'
import type { Unsubscribe } from '#/state/notifier'
import { StateObject } from '#/state/state_object'
import { CryptUtil } from '#/utils/crypt_util'
import { Logger } from '#/utils/logger/logger'
import { showFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { RoomPresence } from './room_presence'
import type { VoiceRoomController } from './voice_room_controller'

const loadEntryDialogs = () => import('./room_entry_dialogs')

/** Longest time to wait for data before the room page opens, in milliseconds. Then it opens all the same. */
const MAX_WAIT = 1000

export interface EnterOptions {
  /** The password of the room, encrypted by `CryptUtil`. */
  pwd?: string | undefined
  /** Id of another user whom the user follows into the room. Only sent to the server. */
  followUid?: number | undefined
  /** Id of the user through whom this user found the room. The chat shows a greeting in their name (see `sayHello`). */
  fromUid?: number | undefined
  /** Address of a web game that opens in the room. */
  gameURL?: string | undefined
  isNeedOpenBigWin?: boolean | undefined
  isNeedOpenTreasure?: boolean | undefined
  isShowInviteTips?: boolean | undefined
}

/** A visit to a room. It begins with the tap on the room, and ends when the user leaves. */
interface Visit {
  readonly roomId: string
  options: EnterOptions
  reply?: EnterRoomResp
  release?: Unsubscribe
}

/** Takes the user into rooms and out of them. Its state is the controller of the room that the user is in, or null. */
export class RoomManager extends StateObject<VoiceRoomController | null> {
  #visit: Visit | undefined
  #exit: Promise<void> | undefined
  #requests = 0
  #presence = new RoomPresence((roomId) => roomId === this.#visit?.roomId)

  build(): VoiceRoomController | null {
    void this.#presence.leaveRoomOfLastRun()
    return null
  }

  /** Id of the room that the user is in, as soon as the server has let them in. Empty if there is none. */
  get currentRoomID(): string {
    return this.#visit?.reply ? this.#visit.roomId : ''
  }

  /**
   * Leaves the current room and enters this one. Asks for the password if it needs one. If the user is in the room
   * already, only opens its page. If it is called several times at once, the last call wins.
   */
  async tryEnterRoom(roomId: string, options: EnterOptions = {}): Promise<void> {
    if (!roomId) return Logger.error('enter_room', 'tryEnterRoom error, roomId is empty')
    overlay.dismiss('room_password')
    if (this.#visit?.roomId === roomId) {
      this.#visit.options = options
      if (this.state) this.#showPage(this.#visit)
      return
    }
    if ((await this.#enter(roomId, options)) === ReplyCode.passwordNeeded) await this.#askPassword(roomId, options)
  }

  async tryEnterRoomWithConfirmDialog(roomId: string, options?: EnterOptions): Promise<void> {
    if (roomId && (await (await loadEntryDialogs()).askToEnter())) await this.tryEnterRoom(roomId, options)
  }

  /** Opens the page of the current room again, after the user has closed the page without leaving the room. */
  enterRoomAgain(): Promise<void> {
    return this.tryEnterRoom(this.currentRoomID)
  }

  /** Enters the user's own room. Returns whether they have one, or undefined if that can't be loaded. */
  async enterOwnRoom(options: EnterOptions): Promise<boolean | undefined> {
    const me = myUserInfoProvider().value ?? (await ask(myUserInfoProvider().ensureLoaded()))
    if (!me) return undefined
    const { roomId } = me.userBaseInfo
    if (roomId) void this.tryEnterRoom(roomId, options)
    return !!roomId
  }

  /**
   * Leaves the room only on this phone, since the user has signed in on another one. The server isn't told: it would
   * take them out of the room there, too.
   */
  yieldRoom(): Promise<void> {
    this.#presence.forget()
    return this.leaveRoom()
  }

  /** Closes the room on this phone at once. Resolves after the first attempt to tell the server, even if that fails. */
  async leaveRoom(): Promise<void> {
    const visit = this.#visit
    if (!visit) return this.#exit
    this.#visit = undefined
    wakeLock.set(false)
    for (const { route, close } of router.pages) if (route?.path === VoiceRoomPageRoute.path) close()
    this.state = null
    visit.release?.()
    if (visit.reply) Logger.user('exit_room', visit.roomId)
    this.#exit = this.#presence.leave(visit.roomId)
    await this.#exit
  }

  /**
   * Enters a room. If that fails, returns the error code of the server's response, for example when a password is
   * needed.
   */
  async #enter(roomId: string, options: EnterOptions): Promise<number | undefined> {
    void (this.state?.leave() ?? this.leaveRoom())
    const visit: Visit = { roomId, options }
    this.#visit = visit
    wakeLock.set(true)
    try {
      await overlay.loadingWhile(this.#open(visit), tr('Loading...'))
    } catch (error) {
      if (this.#visit !== visit) return
      Logger.network('api_request_failed', 'RoomManager.tryEnterRoom error', error)
      void this.leaveRoom()
      showFailure(error)
      if (!(error instanceof HttpError)) return
      if (error.code === ReplyCode.kickedOut) (await loadEntryDialogs()).showKickedOut(error.message)
      return error.code
    }
  }

  async #askPassword(roomId: string, { followUid, gameURL, ...options }: EnterOptions) {
    let answer: Promise<boolean> | undefined
    const tryPassword = async (password: string) => {
      const refusal = await this.#enter(roomId, { ...options, pwd: await CryptUtil.encrypt(password) })
      answer = undefined
      return refusal !== ReplyCode.wrongPassword && refusal !== ReplyCode.passwordNeeded
    }
    const { askRoomPassword } = await loadEntryDialogs()
    askRoomPassword((password) => (answer ??= tryPassword(password)))
  }

  async #open(visit: Visit): Promise<void> {
    const { roomId, options } = visit
    const { appVersion } = await appDeviceProvider().future
    const ask = () => visits.enterRoom(roomId, { password: options.pwd, followUid: options.followUid, appVersion })
    const [reply, { voiceRoomControllerProvider }] = await Promise.all([
      this.#presence.enter(roomId, ask),
      import('./voice_room_controller'),
      VoiceRoomPageRoute.load(),
    ])
    Logger.user('enter_room', `roomId=${roomId}, followUid=${options.followUid ?? 0}`)
    if (this.#visit !== visit) return
    visit.reply = reply
    const room = voiceRoomControllerProvider(roomId)
    visit.release = room.enter(reply, options.fromUid)
    await Promise.race([room.future, wait(MAX_WAIT)])
    if (this.#visit !== visit) return
    this.state = room
    this.#showPage(visit)
  }

  #showPage({ roomId: roomID, options }: Visit) {
    const { fromUid, gameURL, isNeedOpenBigWin, isNeedOpenTreasure, isShowInviteTips } = options
    const game = { gameURL, isNeedOpenBigWin, isNeedOpenTreasure, isShowInviteTips }
    router.go(VoiceRoomPageRoute({ roomID, fromUid, ...game, request: ++this.#requests }))
  }
}
export const roomManagerProvider = RoomManager.provider('roomManagerProvider', { keepAlive: true })
