interface Props {
  roomId: string
  /** For the owner and the managers. */
  showClearButton: boolean
}

/** The public chat of the room, newest at the bottom. It fills its parent. */
export const VomoChatArea = (_: Props) => <div className="size-full" />
