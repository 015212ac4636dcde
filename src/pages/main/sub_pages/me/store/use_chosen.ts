import { useWatch } from '#/state/use_state_object'
import type { PagingController } from '#/widgets/list_view/paging_controller'

/** The chosen item of a list, or the first one when that isn't there. */
export function useChosen<T>(list: PagingController<T>, id: number | undefined): T | undefined {
  const items = useWatch(list).value?.items
  return items?.find((item) => list.idOf(item) === id) ?? items?.[0]
}
