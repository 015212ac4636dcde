interface Props {
  roomId: string
  /** Through whom the user came. */
  fromUid: number | undefined
}

/** The seats of the room. */
export const VomoMicAreaWidget = (_: Props) => <div className="h-190" />
