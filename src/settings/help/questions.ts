/*
 * Builds questions and answers from the texts of the current language, the app's title and the
 * user's settings. An entry that doesn't apply leaves a falsy value in its place, so the order
 * written here is the order returned. Nothing is kept between calls, so a new call reflects a
 * changed language or account.
 */
import { currentLang, langDoc } from '@/session/LangService'
import { storeLinks } from '@/session/messages/support'
import { root } from '@/session/root'
import { user } from '@/session/UserData'

interface Question {
  title: string
  text?: string
  list?: string[]
  /** What follows the text: the address for questions, or the stores with the phone app. */
  ends?: 'contact' | 'stores'
}

/** Questions and answers that fit the user's account. */
export function usualQuestions(): Question[] {
  const { help } = langDoc
  const app = root.appTitle
  const { entTools } = user.settings
  // Without entTools the answer is about sections. With it, allowSectionView has to be set, so an
  // empty object leads to the answer about a single list.
  const inSections = !entTools || !!entTools.allowSectionView
  const all: (Question | false)[] = [
    !entTools && { title: help.msg3, text: `${help.msg4} ${app} ${help.msg5}`, ends: 'contact' },
    {
      title: `${help.msg6} ${app}${currentLang() === 'fr' ? '\u00a0?' : '?'}`,
      list: [help.msg7, help.msg8, help.msg9, help.msg10, help.msg11, help.msg12, `${help.msg13} ${app} ${help.msg14}`],
    },
    inSections
      ? {
          title: help.msg16,
          list: [
            help.msg17,
            help.msg18,
            help.msg19,
            `${help.msg20} ${app} ${help.msg20_1}`,
            help.msg20_2,
            help.msg20_3,
            help.msg20_4,
          ],
        }
      : {
          title: help.msg016,
          list: [help.msg017, `${help.msg018_1} ${app} ${help.msg018_2}`, help.msg019, help.msg020, help.msg021],
        },
    storeLinks() && { title: help.msg32, text: help.msg32_1, ends: 'stores' },
    { title: help.msg21, list: [help.msg22, help.msg23, inSections ? help.msg24 : help.msg024] },
    { title: help.msg25, list: [help.msg26, help.msg27, help.msg28, help.msg29] },
    !entTools && { title: help.msg33, text: help.msg34, ends: 'contact' },
    !entTools && { title: help.msg35, text: help.msg36, ends: 'contact' },
  ]
  // Of the eight entries four are left for an account with entTools when there are no store links:
  // the three contact questions and the one about the stores drop out.
  return all.filter(question => !!question)
}
