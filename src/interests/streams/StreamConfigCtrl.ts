/*
 * Runs the dialog in which users switch streams on and off, pin one and choose places for the
 * search. load brings the terms and the article order together, and streams merges that order with
 * the user's settings. Changes to streams go through change, which edits the settings record,
 * while places are saved separately and put back on failure. Each kind of change is noted in
 * changed, and leave uses that to report it and mark the articles as outdated.
 */
import { computed, ref } from 'vue'
import { getArticleOrder, getArticles, markOutdated } from '@/articles/content/Articles'
import { pendoTrack } from '@/platform/analytics'
import { showAlert } from '@/session/alerts'
import { upToDate } from '@/session/changes'
import { langDoc } from '@/session/LangService'
import { lateNews } from '@/session/lateNews'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import type { Stream } from '@/session/types/Stream'
import type { SaveReason } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { openModal } from '@/ui/dialogs/modals'
import { contentLanguage, getAllTerms, setSearchLocationsBySID, type AllTerms } from '../Terms'
import { termsKey } from '../termsKey'

/** What the dialog opens with: the page of a stream, the professional interests, or the list of streams. */
export interface Opened {
  /**
   * A title takes precedence over the other two, even if no stream has it.
   */
  title?: string
  professional?: boolean
  /** Interests to add. */
  terms?: string[]
}

const LAST_STAGE = 4
/**
 * This entry of the article order is recognised by its title and isn't offered as a stream.
 */
const HIDDEN = 'Previously Hidden Articles'

/** Streams in the user's own language first, then English and the others. */
function byLanguage(streams: Stream[]): Stream[] {
  // The set keeps the first place of each language: "fr", "en" and streams in "en", "de" and "fr"
  // give the order fr, en, de.
  const languages = new Set([contentLanguage(), 'en', ...streams.map(({ lang }) => lang)])
  return [...languages].flatMap(lang => streams.filter(stream => stream.lang === lang))
}

export function StreamConfigCtrl(opened: Opened) {
  const terms = ref<AllTerms>()
  const failed = ref(false)
  const page = ref<Stream>()
  /** What the user has changed, so that the feed is loaded again. */
  const changed = ref({ view: false, interests: false, locations: false })

  const streams = computed(() => {
    // The user's settings override the values from the article order, except for the title.
    const own = user.settings.artStreams ?? {}
    const all = (getArticleOrder() ?? []).filter(({ title }) => title !== HIDDEN)
    return byLanguage(all.map(stream => ({ ...stream, ...own[stream.sid], title: stream.title || stream.type })))
  })

  async function load() {
    failed.value = false
    // Shows the page's title while the rest is loading.
    page.value = firstPage()
    // Both run side by side, and the articles are fetched only if no order is there yet.
    const [answer] = await Promise.all([upToDate(getAllTerms), getArticleOrder() ?? getArticles('All')])
    terms.value = answer
    // The order is asked for again because getArticles may have failed to bring one.
    failed.value = !answer || !getArticleOrder()
    if (failed.value) return
    // A missing stage counts as the last, so nothing is saved for it; a lower one is raised to 4
    // without holding up the dialog.
    if ((user.settings.msg?.wt ?? LAST_STAGE) < LAST_STAGE)
      void updateSettings('msgUpdate', ({ msg }) => msg && (msg.wt = LAST_STAGE))
    // On a first visit, the streams came only with the articles, so the page is looked up again.
    page.value = firstPage()
  }

  function firstPage() {
    if (opened.title) return streams.value.find(({ title }) => title === opened.title)
    // Undefined stands for the list of streams.
    if (!opened.professional && !opened.terms) return undefined
    return streams.value.find(({ type }) => type === 'PROF') ?? streams.value[0]
  }

  /** Changes the settings of a stream. */
  function change(reason: SaveReason, { sid }: Stream, act: (entry: Stream, all: Stream[]) => void) {
    changed.value.view = true
    return updateSettings(reason, record => {
      // A stream that has no settings yet gets a full copy of what is shown, so act can rely on an
      // entry. The list of all is made afterwards and therefore includes it.
      const entry = ((record.artStreams ??= {})[sid] ??= { ...streams.value.find(stream => stream.sid === sid)! })
      act(entry, Object.values(record.artStreams))
    })
  }

  async function updateStreams(stream: Stream, checked: boolean) {
    // A stream with both flags can't be switched off: the user is told so and nothing is saved.
    if (!checked && stream.isAP && stream.enrollAP) {
      const { streamViewModalBody, streamViewModalTitle } = langDoc.controller
      return showAlert(fillText(streamViewModalBody, { '[streamName]': stream.title }), 'OK', streamViewModalTitle)
    }
    const news = lateNews()
    const kept = await change('articleStream toggle', stream, entry => {
      entry.checked = checked
      // A stream that is switched off must not stay pinned.
      if (!checked) entry.isPinned = false
    })
    // The setting is read again after saving, as a switch that wasn't kept needs no hint about
    // interests.
    const isShown = kept && user.settings.artStreams?.[stream.sid]?.checked
    // Only PROF and PERS streams depend on interests. Terms that haven't loaded count as none.
    const lacksInterests = /PROF|PERS/.test(stream.type) && !terms.value?.lists[termsKey(stream)]?.length
    if (isShown && lacksInterests) await news(() => showAlert(langDoc.controller.noInterestForSearch))
  }

  /** Only one stream can be pinned. */
  function updateStreamPin(stream: Stream) {
    const pins = !stream.isPinned
    return change('pinnedStream', stream, (entry, all) => {
      // The stream itself is among them, so its own pin has to be set after this loop.
      for (const other of all) other.isPinned = false
      entry.isPinned = pins
    })
  }

  const locationsOf = ({ lang }: Stream) => terms.value?.allLocs[lang]?.locations ?? []

  /** The user's places, else those that the organisation has chosen. */
  function codesOf({ country, sid }: Stream) {
    const own = terms.value?.searchLocs[sid]
    // The country may be one code, a list or missing: "US" gives ["US"], a list stays flat, and
    // undefined gives an empty list. An empty choice of the user also leads here.
    return own?.length ? own : [country ?? []].flat()
  }

  const chosenLocations = (stream: Stream) =>
    locationsOf(stream)
      .filter(({ code }) => codesOf(stream).includes(code))
      .map(({ name }) => name)

  async function chooseLocations(stream: Stream) {
    // Another page may have chosen some, and all of them are saved together.
    const present = await whileLoading(() => upToDate(getAllTerms))
    if (!present) return
    terms.value = present
    // These are the preselected places and also what saveLocations returns to on failure.
    const before = codesOf(stream)
    const codes = await openModal(() => import('@/ui/fields/MultiSelect.vue'), {
      title: langDoc.interestsModal.searchLocations,
      options: locationsOf(stream).map(({ code, name }) => ({
        key: code,
        text: name,
        selected: before.includes(code),
      })),
    })
    // An empty list is truthy, so unselecting everything is saved as well.
    if (!codes) return
    changed.value.locations = true
    // The dialog doesn't wait for the server.
    void saveLocations(stream, codes, before)
  }

  async function saveLocations({ sid }: Stream, codes: string[], before: string[]) {
    // The object is held from before the wait, so undoing the change affects the same one.
    const { searchLocs } = terms.value!
    // The new places are shown at once and replaced by the former ones if saving fails.
    searchLocs[sid] = codes
    if (!(await setSearchLocationsBySID(sid, codes))) searchLocs[sid] = before
  }

  function leave() {
    const { interests, locations, view } = changed.value
    if (view) pendoTrack('Modify Streams -- AQ | Settings | Configure Content View')
    // The current page tells where the dialog was opened.
    const from = root.nav === 'main.professionalBrand' ? 'Reports | Professional Brand' : 'Homepage'
    if (interests) pendoTrack(`Adjust Interests Button -- AQ | ${from}`)
    if (view || interests || locations) markOutdated()
  }

  return {
    terms,
    failed,
    page,
    changed,
    streams,
    load,
    updateStreams,
    updateStreamPin,
    locationsOf,
    chosenLocations,
    chooseLocations,
    leave,
  }
}

export type StreamConfig = ReturnType<typeof StreamConfigCtrl>
