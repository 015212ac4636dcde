export const ofRoom = (roomId: string) => ({ roomId })
export const toUser = (roomId: string, targetUid: number) => ({ roomId, targetUid })

/** Makes an endpoint return `absent` without a request if the room id is empty. */
export const inRoom =
  <A extends unknown[], R, T>(absent: T, call: (roomId: string, ...rest: A) => Promise<R>) =>
  async (roomId: string, ...rest: A): Promise<R | T> =>
    roomId ? call(roomId, ...rest) : absent
