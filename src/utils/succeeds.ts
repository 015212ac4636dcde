import { overlay } from '../overlay/overlay'
import { tellFailure } from './report_failure'

/** Whether the server has done it. The user waits, and hears of a failure. */
export const succeeds = (work: Promise<boolean>): Promise<boolean> =>
  overlay.loadingWhile(work).catch((error) => {
    tellFailure(error)
    return false
  })
