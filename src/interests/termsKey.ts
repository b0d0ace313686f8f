import type { Stream } from '@/session/types/Stream'

/** Under which key the interests of a stream are kept. */
export const termsKey = ({ lang, type }: Pick<Stream, 'lang' | 'type'>) => (lang === 'en' ? type : `${type}_${lang}`)
