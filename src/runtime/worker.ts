/** Sends a worker one message, answers with its reply and ends it. If it breaks down, the answer is `failed`. */
export const askWorker = <Answer>(worker: Worker, question: unknown, failed: Answer) =>
  new Promise<Answer>((resolve) => {
    const settle = (answer: Answer) => {
      worker.terminate()
      resolve(answer)
    }
    worker.onmessage = ({ data }: MessageEvent<Answer>) => settle(data)
    worker.onerror = () => settle(failed)
    worker.postMessage(question)
  })
