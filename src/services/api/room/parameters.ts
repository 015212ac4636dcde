export const ofRoom = (roomId: string) => ({ roomId })
export const toUser = (roomId: string, targetUid: number) => ({ roomId, targetUid })

/** Asks nothing while there is no room. */
export const inRoom =
  <A extends unknown[], R, T>(absent: T, call: (roomId: string, ...rest: A) => Promise<R>) =>
  async (roomId: string, ...rest: A): Promise<R | T> =>
    roomId ? call(roomId, ...rest) : absent
