import { withMention } from '#/model/room/mention'
import { RoomScreenMsg, SendRoomMsgRequest } from '#/model/room/room_chat'
import { HomeApi } from '#/services/api/home_api'
import { RoomApi } from '#/services/api/room_api'
import { longLinkRoomIdHandlerProvider } from '#/services/long_link/handlers/long_link_room_id_handler'
import { voiceRoomConfigCacheProvider } from '#/services/room_manager/config/voice_room_config_cache'
import { RoomState } from '#/services/room_manager/room_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { anyOf } from '#/utils/numbers'
import { type Text, tr } from '#/utils/translate'
import { wait } from '#/utils/wait'

interface Named {
  readonly nick: string
  readonly uid: number
}

/** As many messages as a phone scrolls with ease. */
const MOST = 500

/** Milliseconds that a message waits for a broken link, over which its author sees it too. Later he sees his own copy. */
const PATIENCE = 5000

/** Milliseconds by which the link may be slower than the answer. */
const LAG = 500

/** Says something to the room. False when nobody hears it, as far as one can tell. */
export async function tellRoom(roomId: string, event: string, data: string): Promise<boolean> {
  const link = longLinkRoomIdHandlerProvider.existing(roomId)
  await link?.subscribed(PATIENCE)
  const chat = roomMsgProvider.existing(roomId)
  const before = new Set(chat?.state)
  const version = link?.version
  const isSent = await RoomApi.sendRoomChatMsg(new SendRoomMsgRequest({ event, roomId, data }))
  if (!link || !chat) return isSent
  if (link.state) await wait(LAG)
  const from = myUserInfoProvider().value?.userBaseInfo ?? null
  const hasCome = chat.state.some((line) => line.msg === data && line.from?.uid === from?.uid && !before.has(line))
  if (isSent && !hasCome && (!link.state || link.version !== version))
    chat.addMsg(new RoomScreenMsg({ from, msg: data, event, data: null }))
  return isSent || hasCome
}

/** The public chat of a room, newest first. */
export class RoomMsg extends RoomState<readonly RoomScreenMsg[]> {
  /** While somebody reads older messages, they don't go so soon. */
  isBeingRead = false
  #maxLength = 0

  build(): readonly RoomScreenMsg[] {
    // Not read at each message: as long as nothing is configured, that sends a request.
    const config = voiceRoomConfigCacheProvider()
    this.#maxLength = config.roomScreenMsgMaxLength
    this.onDispose(config.listen(({ value = this.#maxLength }) => void (this.#maxLength = value)))
    return []
  }

  /** Puts a message first. One that comes twice stays where it is. */
  addMsg(message: RoomScreenMsg): void {
    if (message.msgID && this.changeStatus(message)) return
    this.state = [message, ...this.state].slice(0, this.isBeingRead ? Math.max(MOST, this.#maxLength) : this.#maxLength)
  }

  /** Empties the chat. */
  refresh(): void {
    this.state = []
  }

  /** Puts a message in the place of the one with its id, if that is there. */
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

  /** Has the server empty the chat for everybody. */
  clearMsg(): Promise<boolean> {
    return HomeApi.clearRoomMsg(this.roomId)
  }

  /** Says one of the texts to a user. */
  #address(user: Named, texts: readonly Text[]) {
    const text = tr(anyOf(texts)!)
    this.#send('RoomScreenMessageEvent', withMention(`@${user.nick} ${text}`, user))
  }

  #send(event: string, data: string) {
    void tellRoom(this.roomId, event, data)
  }
}
export const roomMsgProvider = RoomMsg.provider('roomMsgProvider')

/** What the user is about to say in the room's chat. */
export class RoomChatDraft extends RoomState<string> {
  build(): string {
    return ''
  }

  /** Says it, and takes back what the server refuses. "@nick" becomes a mention of that user. */
  async send(target?: Named): Promise<void> {
    const text = this.state.trim()
    const data = target ? withMention(text, target) : text
    this.state = ''
    const isSent = await this.keepAliveDuring(tellRoom(this.roomId, 'RoomScreenMessageEvent', data))
    if (!isSent) this.state = `${text} ${this.state}`.trimEnd()
  }
}
export const roomChatDraftProvider = RoomChatDraft.provider('roomChatDraftProvider')
