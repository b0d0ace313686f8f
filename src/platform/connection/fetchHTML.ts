/** Answers the page whatever its status, and nothing when it can't be reached. */
export async function fetchHTML(url: string): Promise<string | undefined> {
  try {
    return await (await fetch(url)).text()
  } catch {
    return undefined
  }
}
