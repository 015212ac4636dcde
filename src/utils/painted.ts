/** To draw what has changed, and to bring it to the glass. */
const FRAMES = 3

/** Comes when the user sees what this turn has changed. While nothing is drawn, that is at once. */
export async function painted(): Promise<void> {
  const end = new AbortController()
  const hidden = new Promise((resolve) => document.addEventListener('visibilitychange', resolve, end))
  for (let frame = 0; frame < FRAMES && !document.hidden; frame++)
    await Promise.race([new Promise(requestAnimationFrame), hidden])
  end.abort()
}
