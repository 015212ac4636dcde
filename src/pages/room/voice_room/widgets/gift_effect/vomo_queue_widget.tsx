import type { ReactNode } from 'react'
import { Boundary } from '#/overlay/boundary'
import type { BaseQueue, TaskItem } from '#/services/room_manager/gift/base_queue'
import { useWatch } from '#/state/use_state_object'

interface Props<T> {
  queue: BaseQueue<T>
  /** Draws an effect, and has the queue remove it at its end. */
  children: (task: TaskItem<T>) => ReactNode
}

/** Shows what a queue plays, each effect in a view of its own. One that can't be drawn ends at once. */
export function VomoQueueWidget<T>({ queue, children }: Props<T>) {
  return useWatch(queue).map((task) => (
    <Boundary key={task.key} onError={() => queue.removeTask(task)}>
      {children(task)}
    </Boundary>
  ))
}
