import { deployment } from './deployment'
import { notTwice } from './notTwice'

/** The browser also keeps the new file in place of its old one, for the next start. */
async function loadAnew(address: string) {
  const answer = await fetch(address, { cache: 'reload' })
  if (!answer.ok) throw new Error(`${address}: ${answer.status}`)
  return answer.text()
}

const settingsAddress = () => document.querySelector<HTMLScriptElement>('script[src^="/deployment.js"]')!.src

/** Takes the version's number from the settings as they are now. */
const readSettingsAgain = () =>
  new Promise<void>((resolve, reject) => {
    const script = Object.assign(document.createElement('script'), { src: settingsAddress() })
    script.onload = () => {
      deployment.global = (globalThis as { deployment?: typeof deployment }).deployment!.global
      resolve()
    }
    script.onerror = reject
    document.head.append(script)
  })

/**
 * To be asked when the server calls this page's version old: whether it has newer code for the page. If not, the page has
 * only begun with settings that the browser had kept, and gets the new ones. The phone app looks for code at its start.
 */
export const hasNewerCode = notTwice(async () => {
  if (deployment.app) return true
  const [page] = await Promise.all([window.location.pathname, settingsAddress()].map(loadAnew))
  const own = [...document.querySelectorAll('script[type=module]')].map(script => script.getAttribute('src')!)
  if (own.some(file => !page!.includes(file))) return true
  await readSettingsAgain()
  return false
})
