import { useWatch } from '#/state/use_state_object'
import type { PagingController } from '#/widgets/list_view/paging_controller'

/**
 * Hook that returns the item with this id from a list. If no item has it, returns the first item, or undefined while
 * there is none.
 */
export function useChosen<T>(list: PagingController<T>, id: number | undefined): T | undefined {
  const items = useWatch(list).value?.items
  return items?.find((item) => list.idOf(item) === id) ?? items?.[0]
}
