import { tr } from '#/utils/translate'

/** Note after the last item of a list. */
export const VomoNoMoreInformationWidget = () => (
  <p className="flex h-134 items-start justify-center gap-8 pt-12 opacity-60 sp-12 *:mt-[0.75em] *:h-[0.5px] *:w-32 *:bg-current *:opacity-40">
    <i />
    {tr('No more information')}
    <i />
  </p>
)
