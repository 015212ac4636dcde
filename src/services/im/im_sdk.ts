import type { Unsubscribe } from '#/state/notifier'

/** The size of a picture in pixels. Missing if the picture couldn't be read. */
export interface PictureSize {
  readonly width?: number
  readonly height?: number
}

export type ImElement =
  | { type: 'text'; text: string }
  /** A card, such as an invitation. `data` is the JSON text of an `ImCustomMessageModel`. */
  | { type: 'custom'; data: string }
  /** A picture. Until it has been uploaded, its addresses are object URLs. */
  | ({ type: 'image'; thumbnail?: string; original?: string } & PictureSize)
  /** A voice message, video, location or other kind that this client can't send, or a withdrawn last message. */
  | { type: 'other'; text?: string }

/** A message of a private chat. It is immutable: a change comes as a new object with the same `msgID`. */
export interface ImMessage {
  readonly msgID: string
  /** The id of the other user in the chat, no matter which of the two wrote the message. */
  readonly userID: string
  readonly sender: string
  readonly faceUrl?: string
  readonly isSelf: boolean
  /** Time of sending, in seconds since 1970. */
  readonly timestamp: number
  /** Orders messages with the same `timestamp`. */
  readonly sequence: number
  readonly status: 'sending' | 'sent' | 'failed'
  /** When a failed message was written, in seconds. Its `timestamp` is later, since failed messages move to the end. */
  readonly writtenAt?: number
  readonly isPeerRead: boolean
  readonly element: ImElement
  /** JSON that the service has added, such as the result of moderation. */
  readonly cloudCustomData?: string
}

/** Sorts messages, newest first. Messages in flight count as newer than all others. */
export const byAge = (a: ImMessage, b: ImMessage) =>
  Number(b.status === 'sending') - Number(a.status === 'sending') ||
  b.timestamp - a.timestamp ||
  b.sequence - a.sequence

/** Merges two versions of a message. Reports may come in any order, so "sent" and "read" are never taken back. */
export function latestOf<M extends ImMessage>(known: M | undefined, news: M): M {
  const latest = known?.status === 'sent' && news.status !== 'sent' ? known : news
  return { ...latest, isPeerRead: news.isPeerRead || !!known?.isPeerRead }
}

export interface ImConversation {
  /** "c2c_" followed by the user's id. */
  readonly conversationID: string
  readonly userID: string
  readonly showName?: string
  readonly faceUrl?: string
  readonly isPinned: boolean
  /** Whether messages of this user show no notification. */
  readonly isMuted: boolean
  readonly unreadCount: number
  readonly lastMessage?: ImMessage
}

/** Sorts conversations: pinned ones first, then the newest. */
export const byPlace = (a: ImConversation, b: ImConversation) =>
  Number(b.isPinned) - Number(a.isPinned) || (b.lastMessage?.timestamp ?? 0) - (a.lastMessage?.timestamp ?? 0)

/** The notification that the receiver gets while the application is closed. */
export interface OfflinePush {
  readonly title: string
  readonly desc: string
  /** JSON text with the field `jumpUrl`, the link that a tap on the notification opens. */
  readonly ext: string
}

interface ImEvents {
  signedIn: []
  /** The connection broke, and is being restored. */
  connecting: []
  /** The connection has been restored. The first connection may be reported by `signedIn` alone. */
  connected: []
  connectFailed: [code: number, error: string]
  /** The account has signed in on another device. */
  kickedOffline: []
  userSigExpired: []
  /** A new message, also one that the user has written on another device. */
  message: [message: ImMessage]
  /** A message was sent, has failed, was read, or got another content by moderation. */
  messageChanged: [message: ImMessage]
  /** The writer or the service has withdrawn a message. */
  messageRevoked: [message: Pick<ImMessage, 'msgID' | 'userID'>]
  /**
   * Loaded messages may be incomplete: those of the chat with this user, or of all chats if it is undefined. Views load
   * them again.
   */
  outdated: [userID: string | undefined]
  /**
   * The last message of a chat couldn't be sent. The conversation from the service lacks it, so listeners must add it.
   */
  unsent: [last: ImMessage]
  /** New and changed conversations. */
  conversations: [changed: readonly ImConversation[]]
  totalUnread: [count: number]
}

/** An event with its arguments. */
export type ImEvent = { [E in keyof ImEvents]: [event: E, ...args: ImEvents[E]] }[keyof ImEvents]

/** A failed call of the chat service. `code` is 0 if the service gave none, for example after a sign-out. */
export class ImError extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** The `code` of the `ImError` for a message that moderation has rejected. */
export const FORBIDDEN = 240_002

/**
 * A service for private messages. Methods reject with an `ImError` on failure, but `send` usually returns a failed
 * message instead.
 */
export interface ImSdk {
  on<E extends keyof ImEvents>(event: E, listener: (...news: ImEvents[E]) => void): Unsubscribe
  login(userID: string, userSig: string): Promise<void>
  logout(): Promise<void>
  /** Returns at most 100 conversations, sorted by `byPlace`. */
  conversations(): Promise<readonly ImConversation[]>
  /** Deletes a conversation. Doesn't reject if the service no longer has it. */
  deleteConversation(userID: string): Promise<void>
  setPinned(userID: string, isPinned: boolean): Promise<void>
  setMuted(userID: string, isMuted: boolean): Promise<void>
  totalUnread(): Promise<number>
  /** Marks the messages of a user as read, or all messages if no user is given. */
  markRead(userID?: string): Promise<void>
  /**
   * Returns the newest messages of a chat, or those before the message with the id `before`. The newest comes first.
   * Returns none if `before` is unknown.
   */
  history(userID: string, count: number, before?: string): Promise<readonly ImMessage[]>
  /** Creates a message without sending it, so that it can be shown at once. Pass it to `send` afterwards. */
  create(
    userID: string,
    element: Exclude<ImElement, { type: 'image' | 'other' }> | ({ type: 'image'; file: File } & PictureSize),
  ): ImMessage
  /**
   * Sends a new or a failed message. Returns it with the status "sent" or "failed", and rejects only if moderation has
   * rejected it (`FORBIDDEN`).
   */
  send(message: ImMessage, push: OfflinePush): Promise<ImMessage>
}
