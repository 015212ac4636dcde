import { tr } from '#/utils/translate'
import { VomoSpinner } from '#/widgets/vomo_spinner'

interface Props {
  message?: string | undefined
  /** Stops waiting for the task. The button for this appears after 5 seconds; without `cancel`, there is none. */
  cancel?: (() => void) | undefined
  /**
   * True if the task is an action, such as deleting a chat. It can't be cancelled, so the button says "Continue without
   * waiting".
   */
  isAction?: boolean | undefined
}

export const VomoLoadingWidget = ({ message = tr('Loading...'), cancel, isAction }: Props) => (
  <div className="relative rounded-w-24 bg-black/80 px-12 py-19">
    <div className="flex w-96 flex-col items-center gap-8">
      <VomoSpinner className="size-56" />
      <p className="line-clamp-20 text-center text-white/60 sp-13">{message}</p>
    </div>
    {cancel && (
      <button
        className="absolute left-1/2 top-full mt-12 h-40 min-w-120 -translate-x-1/2 rounded-w-20 bg-black/80 px-16 whitespace-nowrap text-white transition-[visibility] delay-5000 sp-14 starting:invisible"
        onClick={cancel}
      >
        {isAction ? tr('Continue without waiting') : tr('Cancel')}
      </button>
    )}
  </div>
)
