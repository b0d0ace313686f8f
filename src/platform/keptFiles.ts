/** Files that should outlive a reload lie in the browser's own database, as they are too large for its storage. */
const STORE = 'files'
/** A page that wasn't opened again by then won't ask for its files any more. */
const LIFE = 2 * 24 * 60 * 60 * 1000

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** Works on what is kept. A browser without room for it, or that forbids it, keeps nothing. */
async function work<T>(act: (files: IDBObjectStore) => IDBRequest<T>): Promise<T | undefined> {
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

/** A key to keep files under. It tells when it was made. */
export const newKey = () => Date.now() + Math.random()

export const keepFiles = (key: number, files: unknown) => work(kept => kept.put(files, key))
export const forgetFiles = (key: number) => work(kept => kept.delete(key))

export async function keptFiles<T>(key: number): Promise<T | undefined> {
  await work(kept => kept.delete(IDBKeyRange.upperBound(Date.now() - LIFE)))
  return work(kept => kept.get(key))
}
