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
    // One file of styles.
    for (const [module, name] of firstModules)
      if (name === 'shell' && module.endsWith('.css')) firstModules.set(module, 'base')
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
export const preloadFirstPages: Plugin = {
  name: 'preload-first-pages',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle, filename }) {
      if (!bundle || filename !== path('index.html')) return html
      const scripts = new Set<string>()
      const styles = new Set<string>()
      function add(file: string) {
        const chunk = bundle![file]
        if (chunk?.type !== 'chunk' || scripts.has(file)) return
        scripts.add(file)
        chunk.viteMetadata?.importedCss.forEach(style => styles.add(style))
        chunk.imports.forEach(add)
      }
      for (const start of [firstFiles.platform, firstFiles.shell])
        add(Object.values(bundle).find(file => file.type === 'chunk' && file.moduleIds.includes(path(start)))!.fileName)

      const size = (file: string) => (bundle[file] as { code: string }).code.length
      const link = (kind: string) => (file: string) =>
        `<link ${kind} crossorigin fetchpriority="high" href="/${file}" />`
      const links = [
        // Browsers load only six files at once: first the settings, for which all code waits, then the largest files.
        '<link rel="preload" as="script" href="/deployment.js" />',
        ...[...scripts].sort((a, b) => size(b) - size(a)).map(link('rel="modulepreload"')),
        ...[...styles].map(link('rel="preload" as="style"')),
      ]
      return html.replace('<script', `${links.join('\n    ')}\n    <script`)
    },
  },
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
