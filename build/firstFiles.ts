import { basename } from 'node:path'
import type { Plugin } from 'vite'
import { isIcon } from './icons.ts'
import { path } from './path.ts'

type Bundle = { getModuleInfo(id: string): { importedIds: string[] } | null }

const firstFiles = {
  platform: 'src/main.ts',
  shell: 'src/shell/start.ts',
  feed: 'src/feed/HomeFeed.vue',
  'first-en': 'src/texts/en/first.ts',
  'first-fr': 'src/texts/fr/first.ts',
}

/** What the engage build needs at its start. */
const engageFiles = ['src/shell/engage/start.ts', 'src/ui/dialogs/host/DialogHost.vue']

/**
 * Puts what every start needs into one file, and what the feed adds into another: each further file costs a slow
 * connection a round trip.
 */
export function firstPages(id: string, bundle: Bundle) {
  if (!firstModules.size) {
    for (const [name, start] of Object.entries(firstFiles))
      for (const module of reachable(path(start), bundle)) if (!firstModules.has(module)) firstModules.set(module, name)
    // Other pages import from this group, which must not start the app for them.
    firstModules.delete(path(firstFiles.platform))
    // Visitors see the introduction first, and don't need the feed.
    for (const module of reachable(path('src/signin/intro/Intro.vue'), bundle))
      if (firstModules.get(module) === 'feed') firstModules.set(module, 'shell')
    // The engage build needs only a small part of these files, which gets a file of its own.
    for (const start of engageFiles)
      for (const module of reachable(path(start), bundle))
        if (['shell', 'feed'].includes(firstModules.get(module)!)) firstModules.set(module, 'base')
    // One file of styles, since code waits for its styles.
    for (const module of firstModules.keys()) if (module.endsWith('.css')) firstModules.set(module, 'base')
  }
  return firstModules.get(id) ?? (isIcon(id) ? 'icons' : null)
}

const firstModules = new Map<string, string>()

function reachable(id: string, bundle: Bundle, found = new Set<string>()) {
  if (found.has(id)) return found
  found.add(id)
  bundle.getModuleInfo(id)?.importedIds.forEach(imported => reachable(imported, bundle, found))
  return found
}

/** Has the browser load the files of every start while it still reads the page. */
export const loadFirstPages: Plugin = {
  name: 'load-first-pages',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle, filename }) {
      if (!bundle || filename !== path('index.html')) return html
      const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
      const scripts = new Set<string>()
      function add({ fileName, imports }: (typeof chunks)[number]) {
        if (scripts.has(fileName)) return
        scripts.add(fileName)
        chunks.filter(chunk => imports.includes(chunk.fileName)).forEach(add)
      }
      for (const start of [firstFiles.platform, firstFiles.shell])
        add(chunks.find(({ moduleIds }) => moduleIds.includes(path(start)))!)

      const tags = [...scripts].map(
        file => `<script type="module" crossorigin fetchpriority="high" src="/${file}"></script>`,
      )
      // The browser loads them at once only if they stand before the settings, a script for which it waits.
      return html.replace(/\s*<script type="module".*/, '').replace('<script', `${tags.join('\n    ')}\n    <script`)
    },
  },
}

/** With new code, the settings have a new address: the browser may have kept those of the version before. */
export const newSettings: Plugin = {
  name: 'new-settings',
  transformIndexHtml: (html, { chunk }) =>
    chunk ? html.replace('/deployment.js', `$&?for=${basename(chunk.fileName)}`) : html,
}

/** Has the browser compile the first files while they arrive, beside the main thread. */
export const compileEarly: Plugin = {
  name: 'compile-early',
  enforce: 'post',
  generateBundle: {
    // Only the first line of a finished file counts.
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && (file.name in firstFiles || file.name === 'base')) {
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
          const map = bundle[`${file.fileName}.map`]
          if (map?.type === 'asset') map.source = String(map.source).replace('"mappings":"', '$&;')
        }
    },
  },
}
