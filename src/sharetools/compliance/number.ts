import { rulesOf } from '@/articles/types/cardRules'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import type { Editing } from '../editing'
import { takesMedia } from '../media/Medium'

const MOST_CHARACTERS = 40

/** Whether the post can have the number under which the reviewers know its content. */
export function takesNumber({ host, share }: Pick<Editing, 'host' | 'share'>): boolean {
  const { allowComplianceNotes, complianceExempt } = user.settings.entTools ?? {}
  return !!allowComplianceNotes && !complianceExempt && (rulesOf(host).stage === 'written' || takesMedia(share))
}

/** Says that the number is too long; empty when it isn't. */
export function numberProblem(editing: Pick<Editing, 'host' | 'share'>): string {
  const count = editing.share.notes?.length ?? 0
  if (count <= MOST_CHARACTERS || !takesNumber(editing)) return ''
  return fillText(langDoc.shareTools.numberTooLong, { '[most]': String(MOST_CHARACTERS), '[count]': String(count) })
}
