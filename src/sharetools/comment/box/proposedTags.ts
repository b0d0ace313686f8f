/*
 * Keeps one shared table of proposed tags, which loadProposedTags fills and the suggestions read
 * by language.
 */
import { shallowRef } from 'vue'
import { getHashtags, getMentions } from '@/interests/Terms'
import { user } from '@/session/UserData'

/** The hashtags and mentions that the organisation proposes, each with its sign, by language. */
export const proposedTags = shallowRef<Partial<Record<string, string[]>>>({})

const byName = (a: string, b: string) => a.toLowerCase().localeCompare(b.toLowerCase())

export async function loadProposedTags() {
  // Emptied before anything is awaited, so former tags don't stay while loading or when there are
  // no organisation settings.
  proposedTags.value = {}
  if (!user.settings.entTools) return
  const [hashtags, mentions] = await Promise.all([getHashtags(), getMentions()])
  // A language with just hashtags or just mentions gets an entry too.
  const languages = Object.keys({ ...hashtags, ...mentions })
  const tagsIn = (lang: string) => [
    ...(hashtags?.[lang] ?? []).map(({ hashtag }) => `#${hashtag}`),
    ...(mentions?.[lang] ?? []).map(({ mention }) => `@${mention}`),
  ]
  proposedTags.value = Object.fromEntries(languages.map(lang => [lang, tagsIn(lang).sort(byName)]))
}
