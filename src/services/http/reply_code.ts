/** Response codes that the application handles. */
export const ReplyCode = {
  success: 200,
  tooOften: 2009,
  banned: 2010,
  /** Out of the room, for a while. */
  kickedOut: 4010,
  passwordNeeded: 4011,
  wrongPassword: 4012,
  /** Somebody else plays music in the room. */
  playerTaken: 4062,
  fewCoins: 10003,
  /** The gift isn't sent; the user shall read why before he goes on. */
  giftNotice: 10203,
} as const

/** Whether the login has ended, mostly because of another phone. */
export const isSessionExpired = (code: number | undefined) => code !== undefined && code >= 8011 && code <= 8015

/** Whether the user reads in our words, or sees, what such a reply means. */
export const isKnownCode = (code: number) => isSessionExpired(code) || Object.values<number>(ReplyCode).includes(code)
