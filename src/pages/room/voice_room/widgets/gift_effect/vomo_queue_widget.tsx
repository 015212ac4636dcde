import { type ReactNode, useEffect } from 'react'
import { Boundary } from '#/overlay/boundary'
import { type BaseQueue, RoomQueue, type TaskItem } from '#/services/room_manager/gift/base_queue'
import { isWatchingProvider } from '#/services/room_manager/gift/is_giving'
import { useIsInSight } from '#/state/sight'
import { useWatch } from '#/state/use_state_object'

interface Props<T> {
  queue: BaseQueue<T>
  /** Draws an effect, and has the queue remove it at its end. */
  children: (task: TaskItem<T>) => ReactNode
}

/** Shows what a queue plays, each effect in a view of its own. One that can't be drawn ends at once. */
export function VomoQueueWidget<T>({ queue, children }: Props<T>) {
  const tasks = useWatch(queue)
  const isSeen = useIsInSight() && queue instanceof RoomQueue && tasks.length > 0
  useEffect(() => (isSeen ? isWatchingProvider().begin() : undefined), [isSeen])
  return tasks.map((task) => (
    <Boundary key={task.key} onError={() => queue.removeTask(task)}>
      {children(task)}
    </Boundary>
  ))
}
