/** What people may attach to a post. Each post has things of one kind only. */
export type MediaKind = 'picture' | 'gif' | 'video' | 'document'

const MB = 2 ** 20

/** What a file is, by how its content begins. Pictures of phones begin like videos, but for what they call themselves. */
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

/** So many bytes tell what a file is. */
export const FORMAT_BYTES = 12

/** The format of a file that begins with these bytes. */
export function formatOf(start: Uint8Array): Format | undefined {
  const text = String.fromCharCode(...start)
  return formats.find(({ begins }) => begins.test(text))
}

/** The most bytes that a file of each kind may have. */
export const maxBytes: Record<MediaKind, number> = { picture: 5 * MB, gif: 5 * MB, document: 8 * MB, video: 650 * MB }

export const endingOf = (name: string) => name.match(/\.(\w+)$/)?.[1]?.toLowerCase() ?? ''
