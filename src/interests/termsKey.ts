import type { Stream } from '@/session/types/Stream'

/** The key of a stream's interests on the server. */
export const termsKey = ({ lang, type }: Pick<Stream, 'lang' | 'type'>) => (lang === 'en' ? type : `${type}_${lang}`)
