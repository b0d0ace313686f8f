import { openers } from '@/articles/openers'
import { checkandSetUTS, composeLink } from '@/platform/launch/intents'
import { showAlert } from '@/session/alerts'
import { allTexts, langDoc } from '@/session/LangService'
import { canOpen, go, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { allowCompose } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'

const configuresStreams = (url: string) => /loadStream(Sub|Config)/.test(url)

/** An outside address may also begin with "main". */
const isScreen = (url: string) => /^main([./]|$)/.test(url)

/** Opens a screen, the user's streams, or an outside page. */
export async function followButtonUrl(url: string) {
  if (configuresStreams(url)) {
    const [, title] = url.split('loadStreamSub.')
    return openers.streamConfig({ title, professional: url.includes('.professional') })
  }
  if (url === 'close') return
  if (isScreen(url)) return openScreen(url)
  return loadExternalWin(url.startsWith('http') ? url : `http://${url}`)
}

/** An address can end in a stream of the feed or in a card of the settings, which the screen takes as this parameter. */
const partNames = [
  ['main.articles', 'streamName'],
  ['main.settings.adv', 'card'],
] as const

function openScreen(url: string) {
  if (url.includes('main/compose')) return openCompose(url)
  const route = url.replaceAll('/', '.')
  const screen = partNames.find(([name]) => route.startsWith(`${name}.`))
  if (screen) return goInstead(screen[0], { [screen[1]]: route.split('.').at(-1) })
  if (canOpen(route)) return goInstead(route)
}

async function openCompose(url: string) {
  if (!allowCompose()) {
    await allTexts()
    const { title, msg } = langDoc.noComposeAccessModal
    return showAlert(msg, langDoc.errorModalCompliantAccount.btnOk, title)
  }
  if (checkandSetUTS(url)) Object.assign(root, composeLink())
  return go('main.compose')
}
