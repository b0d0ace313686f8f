import { computed, ref } from 'vue'
import { checkRSS } from '@/articles/content/RSSService'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { RSSFeed } from '@/session/types/UserSettings'
import { useUnsavedText } from '@/session/unsaved'
import { updateSettings, user } from '@/session/UserData'
import { takeText } from '@/ui/fields/takeText'
import { validateURL } from '@/ui/format/links'

const MOST_FEEDS = 10

export function FeedsCtrl() {
  const RSSFeeds = computed(() => user.settings.RSS ?? [])
  const isFull = computed(() => RSSFeeds.value.length >= MOST_FEEDS)

  /** Of a site or of a feed, as typed. */
  const { text: address } = useUnsavedText('feed')
  /** The feeds to choose from when a site has several. */
  const suggestedRSS = ref<RSSFeed[]>([])

  /** The feeds of a site, or the one at this address. If there are none, the user is told why. */
  async function findFeeds(typed: string): Promise<RSSFeed[] | undefined> {
    const { cannotFindRSS, invalidURL } = langDoc.controller
    const tell = (text: string) => void showAlert(text)
    const site = /^https?:/i.test(typed) ? typed : `http://${typed}`
    if (!validateURL(site)) return tell(invalidURL)
    const found = await whileLoading(() => checkRSS(site))
    if (found === 'domainBlocked') return tell(langDoc.customSearch.domainBlockedMsg)
    return found?.length === 0 ? tell(cannotFindRSS) : found
  }

  function addRSS() {
    suggestedRSS.value = []
    return takeText(address, async typed => {
      const feeds = await findFeeds(typed.trim())
      if (feeds?.length === 1) void addFeed(feeds[0]!)
      else suggestedRSS.value = feeds ?? []
      return !!feeds
    })
  }

  /** If it can't be saved, its address is in the field again. */
  async function addFeed(feed: RSSFeed) {
    suggestedRSS.value = []
    if (RSSFeeds.value.some(({ link }) => link === feed.link)) return showAlert(langDoc.controller.alreadyAddRSS)
    const isSaved = await updateSettings('addRSS', record => (record.RSS = [...(record.RSS ?? []), feed]))
    if (!isSaved) address.value ||= feed.link
  }

  const deleteRSSFeed = ({ link }: RSSFeed) =>
    updateSettings('deleteRSS', record => (record.RSS = record.RSS?.filter(feed => feed.link !== link)))

  return { RSSFeeds, isFull, address, suggestedRSS, addRSS, addFeed, deleteRSSFeed }
}
