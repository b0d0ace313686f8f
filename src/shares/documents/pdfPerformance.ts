import * as Articles from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { narrow } from '@/platform/screen'
import { whileLoading } from '@/session/loader'
import { go } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { openModal } from '@/ui/dialogs/modals'

/** Shows how people read a published document: in a dialog, or on a phone on its own page. */
export async function getPdfPerformance({ cid, Link: articleLink = '', sURL }: CardItem) {
  logUser('getPdfPerformance', { link: articleLink, cid })
  const pdfData = await whileLoading(() => Articles.getPdfPerformance(cid, articleLink, sURL))
  if (!pdfData) return
  if (narrow.value) await go('main.pdfTab.pdfAnalytics', { pdfData, articleLink }, true)
  else await openModal(() => import('./PdfPreviewModal.vue'), { pdfData, articleLink })
}
