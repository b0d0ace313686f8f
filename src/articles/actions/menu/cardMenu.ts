/*
 * Turns the choices that `menuEntries` allows for an article into items for its menu. `cardMenu`
 * gives each entry an icon and a handler from two tables with the same keys; most handlers call
 * `openers`, the others the bookmark actions passed in. Posting a past share again takes a detour
 * through `shareAgainIfError`, which first asks for consent if networks refused it.
 */
import {
  Bookmark,
  BookmarkX,
  CalendarX,
  Globe,
  Lightbulb,
  Link,
  Mail,
  MessageSquareText,
  Newspaper,
  Repeat2,
  Users,
} from '@lucide/vue'
import type { Component } from 'vue'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { fillText } from '@/texts/fillText'
import type { MenuItem } from '@/ui/menus/MenuItem'
import { openers } from '../../openers'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import type { useBookmarkActions } from '../BookmarkActions'
import { failedNetworks, menuEntries, type MenuAction } from './entries'

/**
 * Keyed by `MenuAction`, so a new action doesn't compile until it has an icon here and a handler
 * in `acts`.
 */
const icons: Record<MenuAction, Component> = {
  delete: CalendarX,
  shareAgain: Repeat2,
  dupShare: Repeat2,
  removeWebShares: Globe,
  deviceShare: Mail,
  SMSShare: MessageSquareText,
  bookmark: Bookmark,
  delBookmark: BookmarkX,
  MLT: Newspaper,
  suggest: Lightbulb,
  addShareMulti: Users,
  copyLink: Link,
}

type Bookmarks = ReturnType<typeof useBookmarkActions>

export function cardMenu(article: CardItem, position: number, host: CardHost, bookmarks: Bookmarks): MenuItem[] {
  // The handlers keep the article, position and host given when the menu was built; nothing runs
  // until one is called.
  const acts: Record<MenuAction, () => unknown> = {
    delete: () => openers.deleteShare(article, position, host),
    shareAgain: () => shareAgainIfError(article, () => openers.duplicateShare(article, position, host)),
    dupShare: () => openers.duplicateShare(article, position, host),
    removeWebShares: () => openers.removeWebShares(article, position, host),
    deviceShare: () => openers.deviceShare(article, position, host),
    copyLink: () => openers.deviceShare(article, position, host, 'copyLink'),
    SMSShare: () => openers.SMSShare(article, position, host),
    bookmark: () => bookmarks.bookmarkArticle(article, position, true),
    delBookmark: () => bookmarks.bookmarkArticle(article, position, false),
    suggest: () => bookmarks.suggestArticle(article),
    MLT: () => openers.getMoreLikeThis(article),
    addShareMulti: () => openers.openShareTools(article, { type: '', position }, host, true),
  }
  return menuEntries(article, host).map(({ text, action }) => ({ text, icon: icons[action], act: acts[action] }))
}

/** Asks before a share goes again to networks that refused it. */
async function shareAgainIfError(article: CardItem, share: () => unknown) {
  // A new array on each call, so `pop` below leaves the article's `errorArr` as it was.
  const networks = failedNetworks(article)
  if (networks.length) {
    const { card, intro, shareTools, topPosts } = langDoc
    const last = networks.pop()
    // After `pop`, names A, B and C give "A, B", the word in `topPosts.and`, then "C". A single
    // name leaves the list empty and stands alone.
    const names = networks.length ? `${networks.join(', ')} ${topPosts.and} ${last}` : last!
    const again = await confirmAlert(
      card.shareAgainTitle,
      fillText(shareTools.shareAgainError, { '[network]': names }),
      [
        { text: card.shareAgain, value: true },
        { text: intro.cancel, type: 'button-primary', value: false },
      ],
    )
    if (!again) return
  }
  await share()
}
