/*
 * Turns a brand into names in `root`, CSS properties on the document element and a palette for
 * charts. At the start, the brand comes from local storage or the deployment; later, each loaded
 * record may bring another one, which is then stored for the next start. Colours go through
 * `hexOf` first, so a value that isn't a colour gives way to a fallback or is left out.
 */
import { watch } from 'vue'
import { deployment } from '@/platform/deployment'
import { escapeHtml } from '@/platform/markup'
import { local } from '@/platform/storage'
import { sheet } from '@/platform/windows'
import { root } from '@/session/root'
import type { BrandConfig } from '@/session/types/BrandConfig'
import type { UserSettings } from '@/session/types/UserSettings'
import { user } from '@/session/UserData'
import { brandObjJS } from './brands'
import { loadChartColours } from './chartColours'
import { contrast, hexOf, isColourful, mix, readable } from './colours'

const brands = (deployment.brandObjJS as typeof brandObjJS | null) ?? brandObjJS
const builtIn = (): BrandConfig | undefined => brands[deployment.appName]

/**
 * A stored record without a title counts as none, so the caller falls back to its own choice.
 */
function storedBrand(): BrandConfig | undefined {
  const stored = local.read<BrandConfig>('brand')
  return stored?.appTitle ? stored : undefined
}

/** Applies the brand of the last user on this device, else the deployment's own. */
export function initStyles() {
  const stored = storedBrand()
  // Only a stored brand sets names here: with the built-in one, those in `root` stay as they are.
  if (stored) setNames(stored)
  applyBrand(stored ?? builtIn())
  const primary = hexOf(deployment.primaryColor)
  if (primary) document.documentElement.style.setProperty('--primary', `#${primary}`)
}

/** Applies the brand in each record that is loaded. */
export const followBrand = () => watch(() => user.settings, updateAppBrandConfig, { flush: 'sync' })

function updateAppBrandConfig({ disObj, entTools, valid }: UserSettings) {
  if (!disObj) return
  const isForced = deployment.forceAppBrandName
  // A record that is neither valid nor has `entTools` doesn't replace the brand of the last user,
  // unless the deployment forces its own.
  const stored = !isForced && !valid && !entTools ? storedBrand() : undefined
  const brand = stored ?? disObj.brandObj
  if (brand) {
    setNames(brand)
    applyBrand(brand)
  } else if (isForced) for (const key of ['abn', 'brand']) local.remove(key)
  // A stored brand needn't be written again, and a forced one is never stored.
  if (!brand || isForced || stored) return
  // Only a brand that could be applied: the next start begins with it.
  local.set('abn', entTools ? entTools.brandName || entTools.appName || '' : deployment.appName)
  local.write('brand', brand)
}

function setNames({ appTitle, appTitleFormatted, appIcon, appName = '', brandName }: BrandConfig) {
  Object.assign(root, {
    appTitle,
    appTitleFormatted: appTitleFormatted ?? escapeHtml(appTitle),
    appIcon,
    appName,
    brandName: brandName || appName,
  })
}

function applyBrand(brand: BrandConfig | undefined) {
  // Comes before the check, as charts need a palette even without a brand.
  loadChartColours(brand?.chartColors)
  if (!brand) return
  document.querySelector('link[rel~="icon"]')?.setAttribute('href', brand.appIcon)
  // Without a button colour, the CSS properties keep their values; names, icon and chart colours
  // have been applied by then.
  if (!brand.btnBgColor) return
  for (const [name, hex] of Object.entries(colourProperties(brand)))
    document.documentElement.style.setProperty(name, `#${hex}`)
  const bar = hexOf(brand.extBrowserBarColor)
  if (bar) sheet.extBrowserBarColor = `#${bar}`
}

// From `base.css`: the light backgrounds of a brand's texts, and the background of badges.
const PAGE = 'f6f5f9'
const CARD = 'ffffff'
const NOTICE = 'ffb83d'

/** The CSS properties of a brand. Text colours are changed where they would be hard to read. */
function colourProperties(brand: BrandConfig): Record<string, string> {
  // Tries the brand, then the built-in one, then `TLV`: '#12345' has five digits, so the next in
  // line is asked.
  const colour = (key: keyof BrandConfig) =>
    hexOf(brand[key]) ?? hexOf(builtIn()?.[key]) ?? hexOf(brandObjJS.TLV![key])!
  const primary = colour('btnBgColor')
  const header = colour('headerBarColor')
  const compose = colour('composeBtn')
  // 57308a at 12% over white gives ebe6f1.
  const tint = mix(primary, CARD, 0.12)
  // Has a contrast of at least 4.5 with the header, so the search for a notification dot below,
  // which asks for 3, can't come back empty.
  const onHeader = readable(colour('topMenuIcon'), header)
  // Both backgrounds are light, so both steps can only darken: the second one doesn't undo the
  // first.
  const onLight = (hex: string) => readable(readable(hex, PAGE), tint)
  const ink = onLight(colour('txtColor'))
  return {
    '--brand': primary,
    '--on-brand': readable(colour('btnTxtColor'), primary),
    '--brand-tint': tint,
    '--brand-ink': ink,
    // Links that look like other words are underlined.
    '--link-line': isColourful(ink) ? `${ink}00` : ink,
    '--brand-icon': onLight(colour('iconColor')),
    '--brand-tab': onLight(colour('tabs')),
    '--brand-entry': onLight(hexOf(brand.iconTxt) ?? primary),
    '--header': header,
    '--on-header': onHeader,
    '--header-border': colour('headerBarBorderColor'),
    '--compose': compose,
    '--on-compose': readable(colour('btnTxtColor'), compose),
    '--notification': [compose, NOTICE, onHeader].find(dot => contrast(dot, header) >= 3)!,
    '--loading': colour('loadingBg'),
  }
}
