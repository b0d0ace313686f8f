/** Like `fetch`, for uploads: `progress` gets the part that has been sent, from 0 to 1. */
export const fetchWithProgress = (
  address: string | URL,
  { body, credentials, headers, method, signal }: RequestInit & { headers: Record<string, string> },
  progress: (part: number) => void,
) =>
  new Promise<Response>((resolve, reject) => {
    const request = new XMLHttpRequest()
    request.open(method!, address)
    request.withCredentials = credentials === 'include'
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.onprogress = ({ loaded, total }) => progress(loaded / total)
    // Reports the end of the upload even if the last progress event came earlier.
    request.upload.onload = () => progress(1)
    // An empty text becomes null, since `Response` throws when a status such as 204 comes with a
    // body, even an empty string.
    request.onload = () => resolve(new Response(request.responseText || null, { status: request.status }))
    request.onerror = () => reject(new TypeError('The connection broke off'))
    // Rejects with the signal's own reason, as `fetch` does, so callers can tell a timeout from a
    // cancellation.
    request.onabort = () => reject(signal?.reason)
    signal?.addEventListener('abort', () => request.abort())
    request.send(body as FormData)
  })
