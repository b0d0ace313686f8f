import * as Articles from '@/articles/content/Articles'
import { deniesAll } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import type { FirstTimeMarkers } from '@/session/types/UserSettings'
import { mainAcc, updateSettings, user } from '@/session/UserData'

const mark = (markers: FirstTimeMarkers) =>
  void updateSettings('msgUpdate', record => (record.msg = { ...record.msg, ...markers }))

export function loadOnBoarding() {
  if (user.settings.msg?.wt === 1) mark({ wt: 2 })
}

const offersNothing = ({ sharingPermissions }: CardItem) => deniesAll(sharingPermissions)

/** Puts hints on the first card that can be shared, and on the first that can only be read. */
export function setArticleTooltips(canShare: boolean) {
  const all: CardItem[] = Articles.getArticleArr('All')
  const near = all.slice(0, Math.floor(all.length / 2) + 1)
  if (canShare && !mainAcc()) return
  const shareable = canShare && near.find(article => !offersNothing(article))
  const readOnly = near.find(offersNothing)
  if (shareable) shareable.showOnboardingTooltip = true
  if (readOnly) readOnly.readOnlyTooltip = true
}

const FAR = [24, 29]
const VERY_FAR = 41

/** Stores that the user has scrolled far for the first time, with a long or a short period chosen. */
export function useFirstScrolling() {
  let over = false
  return (totalToShow: number) => {
    const { msg } = user.settings
    if (over || !msg || (msg.wt !== 2 && msg.sDR)) return
    over = totalToShow > VERY_FAR
    if (totalToShow < FAR[0]! || totalToShow > FAR[1]!) return
    const days = Articles.getSearchDaysAgo()
    if (days > 5 && msg.wt === 2) mark({ wt: 3 })
    else if (days < 3 && !msg.sDR) mark({ sDR: true })
  }
}
