// Files that outlive a reload. They are in IndexedDB, as local storage is too small for them.

const STORE = 'files'
const MAX_AGE = 2 * 24 * 60 * 60 * 1000

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** Answers nothing where the browser has no room or forbids it. */
async function withStore<T>(act: (files: IDBObjectStore) => IDBRequest<T>): Promise<T | undefined> {
  try {
    const opening = indexedDB.open('kept files')
    opening.onupgradeneeded = () => opening.result.createObjectStore(STORE)
    const database = await settled(opening)
    const answer = settled(act(database.transaction(STORE, 'readwrite').objectStore(STORE)))
    return await answer.finally(() => database.close())
  } catch {
    return undefined
  }
}

/** A number that begins with the time, by which old files are found. */
export const newKey = () => Date.now() + Math.random()

export const keepFiles = (key: number, files: unknown) => withStore(store => store.put(files, key))
export const forgetFiles = (key: number) => withStore(store => store.delete(key))

export async function keptFiles<T>(key: number): Promise<T | undefined> {
  await withStore(store => store.delete(IDBKeyRange.upperBound(Date.now() - MAX_AGE)))
  return withStore(store => store.get(key))
}
