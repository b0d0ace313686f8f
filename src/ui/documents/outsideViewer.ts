import { deployment } from '@/platform/deployment'

interface View {
  previewFile(file: { content: { location: { url: string } }; metaData: { fileName: string } }): unknown
}
type Maker = { View: new (place: { clientId: string; divId: string }) => View }

const maker = () => (window as { AdobeDC?: Maker }).AdobeDC
const READY = 'adobe_dc_view_sdk.ready'

/** Whether this delivery shows documents in an outside viewer. */
export const hasOutsideViewer = () => deployment.documentViewerURL.startsWith('https://')

let coming: Promise<void> | undefined

/** Fetches the viewer's script, once. */
const ensureLoaded = () =>
  (coming ??= new Promise<void>((resolve, reject) => {
    document.addEventListener(READY, () => resolve(), { once: true })
    const script = Object.assign(document.createElement('script'), { src: deployment.documentViewerURL })
    script.onload = () => maker() && resolve()
    script.onerror = reject
    document.head.append(script)
  }).catch(error => {
    coming = undefined
    throw error
  }))

/** Shows a document, which is kept at a local address, in the element with this id. */
export async function show(divId: string, clientId: string, address: string, fileName: string) {
  await ensureLoaded()
  if (!document.getElementById(divId)) return
  new (maker()!.View)({ clientId, divId }).previewFile({
    content: { location: { url: address } },
    metaData: { fileName },
  })
}
