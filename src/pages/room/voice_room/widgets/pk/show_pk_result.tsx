/** Shows how a PK has ended. */
export async function showPkResult(_roomId: string, _pkId: string): Promise<void> {}
