/** What a post can have attached, all of the same kind. */
export type MediaKind = 'picture' | 'gif' | 'video' | 'document'

const MB = 2 ** 20

/** `begins` tells the format by the first bytes. A phone's pictures begin like videos, except for the type after `ftyp`. */
export const formats = [
  { name: 'jpeg', kind: 'picture', type: 'image/jpeg', endings: ['jpg', 'jpeg'], begins: /^\xff\xd8\xff/ },
  { name: 'png', kind: 'picture', type: 'image/png', endings: ['png'], begins: /^\x89PNG/ },
  { name: 'gif', kind: 'gif', type: 'image/gif', endings: ['gif'], begins: /^GIF8/ },
  { name: 'pdf', kind: 'document', type: 'application/pdf', endings: ['pdf'], begins: /^%PDF-/ },
  {
    name: 'mp4',
    kind: 'video',
    type: 'video/mp4',
    endings: ['mp4', 'm4v', 'mov'],
    begins: /^[^]{4}ftyp(?!hei|hev|mif|msf|avi|M4A|M4B|crx)/,
  },
] satisfies { name: string; kind: MediaKind; type: string; endings: string[]; begins: RegExp }[]

export type Format = (typeof formats)[number]

/** How many bytes `formatOf` needs. */
export const FORMAT_BYTES = 12

export function formatOf(start: Uint8Array): Format | undefined {
  const text = String.fromCharCode(...start)
  return formats.find(({ begins }) => begins.test(text))
}

export const maxBytes: Record<MediaKind, number> = { picture: 5 * MB, gif: 5 * MB, document: 8 * MB, video: 650 * MB }

export const endingOf = (name: string) => name.match(/\.(\w+)$/)?.[1]?.toLowerCase() ?? ''
