/*
 * Shows a document in a viewer whose script comes from the deployment's address. `show` waits for
 * the script, for which all calls share one promise, then hands the document to the viewer.
 */
import { deployment } from '@/platform/deployment'

interface View {
  previewFile(file: { content: { location: { url: string } }; metaData: { fileName: string } }): unknown
}
type Maker = { View: new (place: { clientId: string; divId: string }) => View }

const maker = () => (window as { AdobeDC?: Maker }).AdobeDC
const READY = 'adobe_dc_view_sdk.ready'

export const hasOutsideViewer = () => deployment.documentViewerURL.startsWith('https://')

let loading: Promise<void> | undefined

/** Loads the viewer's script once, and again after a failure. */
const ensureLoaded = () =>
  (loading ??= new Promise<void>((resolve, reject) => {
    document.addEventListener(READY, () => resolve(), { once: true })
    const script = Object.assign(document.createElement('script'), { src: deployment.documentViewerURL })
    // Without the global, the promise stays open until the ready event.
    script.onload = () => maker() && resolve()
    script.onerror = reject
    document.head.append(script)
  }).catch(error => {
    // A rejected promise kept here would fail every later call.
    loading = undefined
    throw error
  }))

/** `address` is an object URL of the document. */
export async function show(divId: string, clientId: string, address: string, fileName: string) {
  await ensureLoaded()
  // The element may have left the page while the script was loading.
  if (!document.getElementById(divId)) return
  new (maker()!.View)({ clientId, divId }).previewFile({
    content: { location: { url: address } },
    metaData: { fileName },
  })
}
