const OPENS_WITHIN = 10_000
const ANSWERS_WITHIN = 60_000

/** Some browsers never answer a request to a database: after the time given it fails. */
export function within<T>(milliseconds: number, work: Promise<T>, giveUp = () => {}) {
  return new Promise<T>((resolve, reject) => {
    const timer = setTimeout(() => {
      reject(new DOMException('The database is silent', 'TimeoutError'))
      giveUp()
    }, milliseconds)
    void work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}

/** A browser database with a single store. The function returned makes a request to it; the connection stays open. */
export function openStore(database: string, store: string) {
  let connection: Promise<IDBDatabase> | undefined

  const connect = () =>
    new Promise<IDBDatabase>((resolve, reject) => {
      const opening = indexedDB.open(database, 1)
      opening.onupgradeneeded = () => opening.result.createObjectStore(store)
      opening.onsuccess = () => {
        opening.result.onclose = () => (connection = undefined)
        resolve(opening.result)
      }
      opening.onerror = () => reject(opening.error)
    })

  function forget(error: unknown): never {
    connection = undefined
    throw error
  }

  return async function inStore<T>(
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest<T>,
    options?: IDBTransactionOptions,
  ) {
    const opened = await (connection ??= within(OPENS_WITHIN, connect()).catch(forget))
    const transaction = opened.transaction(store, mode, options)
    const answer = new Promise<T>((resolve, reject) => {
      const question = ask(transaction.objectStore(store))
      transaction.oncomplete = () => resolve(question.result)
      transaction.onabort = () => reject(transaction.error)
      // All that is told when the browser itself ends the connection, as on a disk without any room.
      question.onerror = () => reject(question.error)
    })
    return within(ANSWERS_WITHIN, answer, () => (connection = undefined))
  }
}
