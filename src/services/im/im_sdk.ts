import type { End } from '#/state/notifier'

/** In pixels, as far as is known. */
export interface PictureSize {
  readonly width?: number
  readonly height?: number
}

export type ImElement =
  | { type: 'text'; text: string }
  /** The JSON text of an `ImCustomMessageModel`. */
  | { type: 'custom'; data: string }
  /** Addresses; those of a picture that was chosen here are local. */
  | ({ type: 'image'; thumbnail?: string; original?: string } & PictureSize)
  /** What this application can't write: a voice message, a film, a place, … */
  | { type: 'other'; text?: string }

/** A message of a private chat. It never changes: what becomes of it comes as another object with the same `msgID`. */
export interface ImMessage {
  readonly msgID: string
  /** The other one of the chat, whoever wrote. */
  readonly userID: string
  readonly sender: string
  readonly faceUrl?: string
  readonly isSelf: boolean
  /** In seconds. */
  readonly timestamp: number
  /** The order within a second. */
  readonly sequence: number
  readonly status: 'sending' | 'sent' | 'failed'
  /** When one that has failed was written, in seconds. It has moved to the end since. */
  readonly writtenAt?: number
  readonly isPeerRead: boolean
  readonly element: ImElement
  /** JSON that the service adds, as its moderation does. */
  readonly cloudCustomData?: string
}

/** The order of messages, newest first. What is on its way stays last in its chat until it has gone. */
export const byAge = (a: ImMessage, b: ImMessage) =>
  Number(b.status === 'sending') - Number(a.status === 'sending') ||
  b.timestamp - a.timestamp ||
  b.sequence - a.sequence

/** A message as the latest news tell. What has got there, or was read, stays so when an older report comes late. */
export function latestOf<M extends ImMessage>(known: M | undefined, news: M): M {
  const latest = known?.status === 'sent' && news.status !== 'sent' ? known : news
  return { ...latest, isPeerRead: news.isPeerRead || !!known?.isPeerRead }
}

export interface ImConversation {
  /** "c2c_" and the user. */
  readonly conversationID: string
  readonly userID: string
  readonly showName?: string
  readonly faceUrl?: string
  readonly isPinned: boolean
  /** Messages of this user are received without a notification. */
  readonly isMuted: boolean
  readonly unreadCount: number
  readonly lastMessage?: ImMessage
}

/** The order of conversations: pinned ones first, then the newest. */
export const byPlace = (a: ImConversation, b: ImConversation) =>
  Number(b.isPinned) - Number(a.isPinned) || (b.lastMessage?.timestamp ?? 0) - (a.lastMessage?.timestamp ?? 0)

/** What the other one's phone shows while the application is closed there. */
export interface OfflinePush {
  readonly title: string
  readonly desc: string
  /** JSON with the `jumpUrl` that a tap opens. */
  readonly ext: string
}

interface ImEvents {
  signedIn: []
  /** After a break. Whoever has signed in is connected. */
  connecting: []
  connected: []
  connectFailed: [code: number, error: string]
  /** The account has signed in on another device. */
  kickedOffline: []
  userSigExpired: []
  /** A new one, also when the user has written it on another device. */
  message: [message: ImMessage]
  /** Another state, also when the other one has read it, or after moderation another content. */
  messageChanged: [message: ImMessage]
  /** Its writer, or the service, has taken a message back. */
  messageRevoked: [message: Pick<ImMessage, 'msgID' | 'userID'>]
  /** What was given of this chat, or of all, may lack something. Now everything can be had. */
  outdated: [userID: string | undefined]
  /** The last message of a chat hasn't got there, of which its conversation doesn't know. */
  unsent: [last: ImMessage]
  /** New ones, and those that have changed. */
  conversations: [changed: readonly ImConversation[]]
  totalUnread: [count: number]
}

/** An event with what it brings. */
export type ImNews = { [E in keyof ImEvents]: [event: E, ...news: ImEvents[E]] }[keyof ImEvents]

/** The service refused something, and says why. */
export class ImError extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** The code of what moderation forbids. */
export const FORBIDDEN = 240_002

/** Carries private messages. What it refuses, or can't do without a network, fails with an `ImError`. */
export interface ImSdk {
  on<E extends keyof ImEvents>(event: E, hear: (...news: ImEvents[E]) => void): End
  login(userID: string, userSig: string): Promise<void>
  logout(): Promise<void>
  /** In their order, and at most 100. */
  conversations(): Promise<readonly ImConversation[]>
  /** Also one that the service doesn't know any more. */
  deleteConversation(userID: string): Promise<void>
  setPinned(userID: string, isPinned: boolean): Promise<void>
  setMuted(userID: string, isMuted: boolean): Promise<void>
  totalUnread(): Promise<number>
  /** Without a user, all messages of all chats. */
  markRead(userID?: string): Promise<void>
  /** Newest first. The next page follows the last message of this one; nothing follows one that isn't known. */
  history(userID: string, count: number, before?: string): Promise<readonly ImMessage[]>
  /** A message that can be shown while it is being sent. */
  create(
    userID: string,
    element: Exclude<ImElement, { type: 'image' | 'other' }> | ({ type: 'image'; file: File } & PictureSize),
  ): ImMessage
  /** Sends it, also once more after a failure. Gives it as sent or as failed; an `ImError` when it may not be sent. */
  send(message: ImMessage, push: OfflinePush): Promise<ImMessage>
}
