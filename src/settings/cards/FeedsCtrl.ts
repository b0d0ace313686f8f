import { computed, ref } from 'vue'
import { checkRSS } from '@/articles/content/RSSService'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { RSSFeed } from '@/session/types/UserSettings'
import { useUnsavedText } from '@/session/unsaved'
import { updateSettings, user } from '@/session/UserData'
import { validateURL } from '@/ui/format/links'

const MOST_FEEDS = 10

export function FeedsCtrl() {
  const RSSFeeds = computed(() => user.settings.RSS ?? [])
  const isFull = computed(() => RSSFeeds.value.length >= MOST_FEEDS)

  /** Of a site or of a feed, as typed. */
  const { text: address } = useUnsavedText('feed')
  /** The feeds to choose from when a site has several. */
  const suggestedRSS = ref<RSSFeed[]>([])

  async function addRSS() {
    const { cannotFindRSS, invalidURL } = langDoc.controller
    suggestedRSS.value = []
    const typed = address.value.trim()
    const site = /^https?:/i.test(typed) ? typed : `http://${typed}`
    if (!validateURL(site)) return showAlert(invalidURL)

    const found = await whileLoading(() => checkRSS(site))
    if (!found) return
    if (found === 'domainBlocked') return showAlert(langDoc.customSearch.domainBlockedMsg)
    if (!found.length) return showAlert(cannotFindRSS)
    if (found.length === 1) return addFeed(found[0]!)
    suggestedRSS.value = found
  }

  async function addFeed(feed: RSSFeed) {
    suggestedRSS.value = []
    if (RSSFeeds.value.some(({ link }) => link === feed.link)) return showAlert(langDoc.controller.alreadyAddRSS)
    if (await updateSettings('addRSS', record => (record.RSS = [...(record.RSS ?? []), feed]))) address.value = ''
  }

  const deleteRSSFeed = ({ link }: RSSFeed) =>
    updateSettings('deleteRSS', record => (record.RSS = record.RSS?.filter(feed => feed.link !== link)))

  return { RSSFeeds, isFull, address, suggestedRSS, addRSS, addFeed, deleteRSSFeed }
}
