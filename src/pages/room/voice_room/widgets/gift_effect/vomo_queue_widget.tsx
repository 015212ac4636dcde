import { type ReactNode, useEffect } from 'react'
import { Boundary } from '../../../../../overlay/boundary'
import type { BaseQueue, TaskItem } from '../../../../../services/room_manager/gift/base_queue'
import { useWatch } from '../../../../../state/use_state_object'

/** Nobody waits longer for the end of an effect, in milliseconds. */
const LONGEST = 60_000

interface Props<T> {
  queue: BaseQueue<T>
  /** Draws an effect, and has the queue remove it at its end. */
  children: (task: TaskItem<T>) => ReactNode
}

/** Shows what a queue plays, each effect in a view of its own. */
export const VomoQueueWidget = <T,>({ queue, children }: Props<T>) =>
  useWatch(queue).map((task) => (
    <Turn key={task.key} queue={queue} task={task}>
      {children}
    </Turn>
  ))

function Turn<T>({ queue, task, children }: Props<T> & { task: TaskItem<T> }) {
  useEffect(() => {
    const timer = setTimeout(() => queue.removeTask(task), LONGEST)
    return () => clearTimeout(timer)
  }, [queue, task])
  return <Boundary onError={() => queue.removeTask(task)}>{children(task)}</Boundary>
}
