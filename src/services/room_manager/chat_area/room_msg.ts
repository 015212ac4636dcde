import { withMention } from '#/model/room/mention'
import { RoomScreenMsg, SendRoomMsgRequest } from '#/model/room/room_chat'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { voiceRoomConfigCacheProvider } from '#/services/room_manager/config/voice_room_config_cache'
import { RoomState } from '#/services/room_manager/room_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { randomItem } from '#/utils/numbers'
import { type Text, tr } from '#/utils/translate'
import { wait } from '#/utils/wait'

interface Named {
  readonly nick: string
  readonly uid: number
}

/** Maximum number of messages in the chat while the user reads older ones, unless the configured maximum is higher. */
const MOST_WHILE_READING = 500

/**
 * Milliseconds that a chat message waits for a lost connection before it is sent all the same. Without a connection,
 * the author wouldn't get the push that shows them their own message.
 */
const MAX_WAIT = 5000

/**
 * Milliseconds after the server's response, until `sendToRoomChat` checks whether the push with the message has
 * arrived.
 */
const PUSH_DELAY = 500

/**
 * Sends a message to the room's chat. Returns false if it has probably not been sent. If the push with the message
 * doesn't come because of a lost connection, adds a copy to the user's own chat.
 */
export async function sendToRoomChat(roomId: string, event: string, data: string): Promise<boolean> {
  const link = longLinkRoomIdHandlerProvider.existing(roomId)
  await link?.subscribed(MAX_WAIT)
  const chat = roomMsgProvider.existing(roomId)
  const before = new Set(chat?.state)
  const version = link?.version
  const isSent = await RoomApi.sendRoomChatMsg(new SendRoomMsgRequest({ event, roomId, data }))
  if (!link || !chat) return isSent
  if (link.state) await wait(PUSH_DELAY)
  const from = myUserInfoProvider().value?.userBaseInfo ?? null
  const hasCome = chat.state.some((line) => line.msg === data && line.from?.uid === from?.uid && !before.has(line))
  if (isSent && !hasCome && (!link.state || link.version !== version))
    chat.addMsg(new RoomScreenMsg({ from, msg: data, event, data: null }))
  return isSent || hasCome
}

/** The public chat of a room, newest first. */
export class RoomMsg extends RoomState<readonly RoomScreenMsg[]> {
  /** True while the user reads older messages. The chat keeps more of them then. */
  isBeingRead = false
  #maxLength = 0

  build(): readonly RoomScreenMsg[] {
    // Stored here, because reading `roomScreenMsgMaxLength` may send a request, and messages come often.
    const config = voiceRoomConfigCacheProvider()
    this.#maxLength = config.roomScreenMsgMaxLength
    this.onDispose(config.listen(({ value = this.#maxLength }) => void (this.#maxLength = value)))
    return []
  }

  /**
   * Adds the newest message, and drops the oldest ones if there are too many. If the chat has a message with the same
   * id already, replaces that one instead.
   */
  addMsg(message: RoomScreenMsg): void {
    if (message.msgID && this.changeStatus(message)) return
    this.state = [message, ...this.state].slice(
      0,
      this.isBeingRead ? Math.max(MOST_WHILE_READING, this.#maxLength) : this.#maxLength,
    )
  }

  /** Empties the chat on this phone. `clearMsg` empties it for everybody. */
  refresh(): void {
    this.state = []
  }

  /** Replaces the message with the same id. Returns false if there is none. */
  changeStatus(message: RoomScreenMsg): boolean {
    const place = this.state.findIndex(({ msgID }) => msgID === message.msgID)
    if (place >= 0) this.state = this.state.with(place, message)
    return place >= 0
  }

  sendEnterRoomMsg(): void {
    this.#send('RoomScreenEnterRoomMessageEvent', tr('Joined room'))
  }

  sendWelcomeMsg(guest: Named): void {
    this.#address(guest, ['Welcome to party!', 'Come to chat with us.', "Hello! Let's party."])
  }

  sendRocketMsg(winner: Named): void {
    this.#address(winner, [
      'Congratulations on becoming MVP!',
      'I envy you winning such great prizes!',
      'Wishing you to become MVP again !',
    ])
  }

  /** Asks the server to empty the chat for everybody in the room. Returns whether it has accepted that. */
  clearMsg(): Promise<boolean> {
    return HomeApi.clearRoomMsg(this.roomId)
  }

  /** Sends one of the texts, chosen at random, to the chat. It mentions the given user. */
  #address(user: Named, texts: readonly Text[]) {
    const text = tr(randomItem(texts)!)
    this.#send('RoomScreenMessageEvent', withMention(`@${user.nick} ${text}`, user))
  }

  #send(event: string, data: string) {
    void sendToRoomChat(this.roomId, event, data)
  }
}
export const roomMsgProvider = RoomMsg.provider('roomMsgProvider')

/** The text that the user is writing for the room's chat. */
export class RoomChatDraft extends RoomState<string> {
  build(): string {
    return ''
  }

  /** Sends the draft. If that fails, puts it back. "@nick" becomes a mention if `target` is given. */
  async send(target?: Named): Promise<void> {
    const text = this.state.trim()
    const data = target ? withMention(text, target) : text
    this.state = ''
    const isSent = await this.keepAliveDuring(sendToRoomChat(this.roomId, 'RoomScreenMessageEvent', data))
    if (!isSent) this.state = `${text} ${this.state}`.trimEnd()
  }
}
export const roomChatDraftProvider = RoomChatDraft.provider('roomChatDraftProvider')
