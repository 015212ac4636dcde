/** Codes in a response's body that the application handles in a special way. */
export const ReplyCode = {
  success: 200,
  tooOften: 2009,
  banned: 2010,
  /** The user was kicked out of the room and can't enter it now. */
  kickedOut: 4010,
  passwordNeeded: 4011,
  wrongPassword: 4012,
  /** Another user already plays music in the room. */
  playerTaken: 4062,
  /** The user has too few coins. */
  fewCoins: 10003,
  /** The gift wasn't sent. The caller shows the response's message in a dialog. */
  giftNotice: 10203,
} as const

/** True if the code says that the login is no longer valid, usually because the user has signed in on another phone. */
export const isSessionExpired = (code: number | undefined) => code !== undefined && code >= 8011 && code <= 8015

/** True if the code says that the server can't do its work now, so that a later request may succeed. */
export const isBusy = (code: number | undefined) =>
  code === ReplyCode.tooOften || (code !== undefined && code >= 500 && code < 600)

/** True if the application itself explains this code to the user, so that no general error text is needed. */
export const isKnownCode = (code: number) => isSessionExpired(code) || Object.values<number>(ReplyCode).includes(code)
