import type { ReactNode } from 'react'
import { Boundary } from '#/overlay/boundary'
import type { BaseQueue, TaskItem } from '#/services/room_manager/gift/base_queue'
import { useWatch } from '#/state/use_state_object'

interface Props<T> {
  queue: BaseQueue<T>
  /** Renders one effect. It must remove the task from the queue when the effect has ended. */
  children: (task: TaskItem<T>) => ReactNode
}

/** Renders the effects that a queue is playing. An effect that fails to render is removed from the queue. */
export function VomoQueueWidget<T>({ queue, children }: Props<T>) {
  return useWatch(queue).map((task) => (
    <Boundary key={task.key} onError={() => queue.removeTask(task)}>
      {children(task)}
    </Boundary>
  ))
}
