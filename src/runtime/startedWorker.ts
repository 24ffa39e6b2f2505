/** Waits for a worker that says when it is ready. Fails when its code gets lost, so that `fetchCode` tries again. */
export async function started(worker: Worker) {
  await new Promise((ready, fail) => {
    worker.onmessage = ready
    worker.onerror = () => fail(new Error('The worker has not started'))
  })
  return worker
}
