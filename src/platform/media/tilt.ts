/** Reports how the user holds the phone, for the camera. */
export const tilt = {
  /**
   * Calls `listener` when the user turns the phone, with the clockwise quarter turns that make a picture upright. The
   * number is 0 until the first call.
   */
  listen(listener: (quarters: number) => void): () => void {
    let before = 0
    const feel = ({ accelerationIncludingGravity: pull }: DeviceMotionEvent) => {
      const [x, y, z] = [pull?.x ?? 0, pull?.y ?? 0, pull?.z ?? 0]
      const isSideways = Math.abs(x) > Math.abs(y) && Math.abs(x) > Math.abs(z)
      const isUpright = Math.abs(y) > Math.abs(x) && Math.abs(y) > Math.abs(z)
      const quarters = isSideways ? (x > 0 ? 3 : 1) : isUpright ? (y > 0 ? 0 : 2) : before
      if (quarters !== before) listener(quarters)
      before = quarters
    }
    addEventListener('devicemotion', feel)
    return () => removeEventListener('devicemotion', feel)
  },
}
