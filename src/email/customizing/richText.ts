import Image from '@tiptap/extension-image'
import StarterKit from '@tiptap/starter-kit'
import { Extension } from '@tiptap/vue-3'

/** E-mails have no tables: a pasted row becomes a line, with a space between its cells. */
const rowsAsLines = Extension.create({
  name: 'rowsAsLines',
  transformPastedHTML: html =>
    html.replace(/<(\/?)(?:table|thead|tbody|tfoot|tr)\b/gi, '<$1div').replace(/<\/t[dh]>/gi, ' '),
})

/** The formatting that an e-mail may have. The editor drops everything else from a pasted text. */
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
  // Pictures are part of the e-mail. From another site, their owner would learn who reads it.
  Image.extend({ parseHTML: () => [{ tag: 'img[src^="data:image/"]' }] }).configure({
    allowBase64: true,
    inline: true,
  }),
  rowsAsLines,
]

const MAX_SIDE = 320
const MAX_BYTES = 150_000

/** Shrinks a picture for an e-mail, and answers it as a data address; nothing if the file isn't a picture. */
export async function fitPicture(file: File): Promise<string | undefined> {
  const picture = await createImageBitmap(file).catch(() => undefined)
  if (!picture) return undefined
  const scale = Math.min(1, MAX_SIDE / Math.max(picture.width, picture.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const sizeOf = (address: string) => (address.length * 3) / 4
  return ['image/png', 'image/jpeg'].map(type => canvas.toDataURL(type)).find(address => sizeOf(address) <= MAX_BYTES)
}
