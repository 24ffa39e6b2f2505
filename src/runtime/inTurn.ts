const queues = new Map<string, Promise<unknown>>()

/** Runs the tasks of one name one after another: in all windows and, where the browser has locks, in all its tabs. */
export function inTurn<T>(name: string, task: () => Promise<T>): Promise<T> {
  if (navigator.locks) return navigator.locks.request(name, task) as Promise<T>
  const turn = (queues.get(name) ?? Promise.resolve()).then(task, task)
  queues.set(name, turn)
  return turn
}

/** For tasks that may take long: when one of this name is running already, `taken` is called instead of waiting. */
export const unlessTaken = <T>(name: string, task: () => Promise<T>, taken: () => void): Promise<T | void> =>
  navigator.locks?.request(name, { ifAvailable: true }, (turn) => (turn ? task() : taken())) ?? task()
