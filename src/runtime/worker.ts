/** Puts one question to a worker made for it. One that breaks down counts as having answered `failed`. */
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
