import {
  getDocument,
  GlobalWorkerOptions,
  TextLayer,
  VerbosityLevel,
  type PDFDocumentProxy,
} from 'pdfjs-dist/legacy/build/pdf.mjs'
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'
import jbig2 from 'pdfjs-dist/wasm/jbig2.wasm?url'
import openjpeg from 'pdfjs-dist/wasm/openjpeg.wasm?url'

GlobalWorkerOptions.workerSrc = worker

/** For the pictures of scanned pages. */
const decoders: Record<string, string> = { 'jbig2.wasm': jbig2, 'openjpeg.wasm': openjpeg }

class Decoders {
  async fetch({ filename }: { filename: string }) {
    const address = decoders[filename]
    if (!address) throw new Error(`There is no ${filename}.`)
    return new Uint8Array(await (await fetch(address)).arrayBuffer())
  }
}

/** "locked": the file needs a password. */
export type DocumentProblem = 'broken' | 'locked'
const problems: Record<string, DocumentProblem> = { InvalidPDFException: 'broken', PasswordException: 'locked' }

interface PageSize {
  width: number
  height: number
}

export type OpenDocument = Awaited<ReturnType<typeof pagesOf>>

/** Opens a PDF. Throws only when a part of pdf.js couldn't be loaded, so that the user can try again. */
export async function openDocument(file: Blob): Promise<OpenDocument | DocumentProblem> {
  const opening = getDocument({
    data: new Uint8Array(await file.arrayBuffer()),
    BinaryDataFactory: Decoders,
    useWorkerFetch: false,
    verbosity: VerbosityLevel.ERRORS,
  })
  try {
    return await pagesOf(await opening.promise)
  } catch (error) {
    void opening.destroy()
    const problem = problems[(error as Error).name]
    if (problem) return problem
    throw error
  }
}

/** Browsers on phones don't draw larger canvases. */
const MOST_PIXELS = 16_000_000

async function pagesOf(source: PDFDocumentProxy) {
  /** `size` is in points. */
  async function find(number: number) {
    const page = await source.getPage(number)
    return { page, size: page.getViewport({ scale: 1 }) }
  }

  async function sizeOf(number: number): Promise<PageSize> {
    const { width, height } = (await find(number)).size
    return { width, height }
  }

  /**
   * Draws a page `width` pixels wide, with its text invisible above it, to select and for screen readers. Throws when
   * `signal` aborts.
   */
  async function draw(number: number, width: number, signal: AbortSignal): Promise<HTMLElement[]> {
    const { page, size } = await find(number)
    signal.throwIfAborted()
    const scale = width / size.width
    const density = Math.min(window.devicePixelRatio, Math.sqrt(MOST_PIXELS / (width * size.height * scale)))
    const viewport = page.getViewport({ scale: scale * density })
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(viewport.width)
    canvas.height = Math.round(viewport.height)
    canvas.ariaHidden = 'true'
    const container = document.createElement('div')

    const picture = page.render({ canvas, viewport })
    const words = new TextLayer({ textContentSource: page.streamTextContent(), container, viewport: size })
    signal.addEventListener('abort', () => {
      picture.cancel()
      words.cancel()
    })
    await Promise.all([picture.promise, words.render()])
    return [canvas, container]
  }

  return { count: source.numPages, first: await sizeOf(1), sizeOf, draw, close: () => source.destroy() }
}
