/** What the user does in the room. */
export const VomoBottomBar = (_: { roomId: string }) => <div className="h-52 shrink-0" />
