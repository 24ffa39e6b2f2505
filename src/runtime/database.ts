/** The one store of a browser database, asked through the function returned. The connection stays open. */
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
    }).catch((error) => {
      connection = undefined
      throw error
    })

  return async function inStore<T>(mode: IDBTransactionMode, ask: (store: IDBObjectStore) => IDBRequest<T>) {
    const transaction = (await (connection ??= connect())).transaction(store, mode)
    return new Promise<T>((resolve, reject) => {
      const question = ask(transaction.objectStore(store))
      transaction.oncomplete = () => resolve(question.result)
      transaction.onabort = () => reject(transaction.error)
    })
  }
}
