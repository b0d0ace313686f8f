import Image from '@tiptap/extension-image'
import StarterKit from '@tiptap/starter-kit'
import { Extension } from '@tiptap/vue-3'

/** E-mails have no tables: a row becomes a line, in which its cells don't run together. */
const rowsAsLines = Extension.create({
  name: 'rowsAsLines',
  transformPastedHTML: html =>
    html.replace(/<(\/?)(?:table|thead|tbody|tfoot|tr)\b/gi, '<$1div').replace(/<\/t[dh]>/gi, ' '),
})

/** What an e-mail keeps of a text's formatting. Pasting drops everything else. */
export const formatting = [
  StarterKit.configure({
    blockquote: false,
    code: false,
    codeBlock: false,
    heading: false,
    horizontalRule: false,
    strike: false,
    trailingNode: false,
    link: {
      openOnClick: false,
      defaultProtocol: 'https',
      isAllowedUri: address => /^https?:\/\//i.test(address),
      HTMLAttributes: { target: null, rel: null, class: null },
    },
  }),
  // A picture comes with the e-mail: one from elsewhere would tell its owner who reads it.
  Image.extend({ parseHTML: () => [{ tag: 'img[src^="data:image/"]' }] }).configure({
    allowBase64: true,
    inline: true,
  }),
  rowsAsLines,
]

const SIDE = 320
const BYTES = 150_000

/** A picture as small as e-mails want it, or nothing when the file isn't one. */
export async function fitPicture(file: File): Promise<string | undefined> {
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture) return undefined
  const scale = Math.min(1, SIDE / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const sizeOf = (address: string) => (address.length * 3) / 4
  return ['image/png', 'image/jpeg'].map(type => canvas.toDataURL(type)).find(address => sizeOf(address) <= BYTES)
}
