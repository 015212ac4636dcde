import type { RoomScreenMsg } from '../../../../../model/room/room_screen'

type Lines = readonly RoomScreenMsg[]

/** As many lines as a phone scrolls with ease. */
const MOST = 500

/**
 * The lines for somebody who reads further up, newest first: what the room has dropped since then stays.
 * When there are too many, new ones wait until he comes down.
 */
export function keepLines(lines: Lines, former: Lines, messages: Lines): Lines {
  const wasCleared = messages.length < former.length
  if (wasCleared) return messages
  if (lines.length >= MOST) return lines
  const newest = messages.findIndex(({ msgID }) => msgID === lines[0]?.msgID)
  return newest < 0 ? [...messages, ...lines] : [...messages, ...lines.slice(messages.length - newest)]
}
