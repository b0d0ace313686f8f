import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { runnerImport, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'

const port = Number(process.env.PORT ?? 4000)
const path = (relative: string) => fileURLToPath(new URL(relative, import.meta.url))
const alias = { '@': path('src'), '@server': path('server') }

type Mount = typeof import('./server/mount')

/** Serves the local back end on the page's own origin, in development and for the built app. */
const backEnd: Plugin = {
  name: 'local-back-end',
  configureServer(server) {
    server.middlewares.use(async (request, response, next) => {
      const { localBackEnd } = (await server.ssrLoadModule(path('server/mount.ts'))) as Mount
      localBackEnd(request, response, next)
    })
  },
  async configurePreviewServer(server) {
    const { module } = await runnerImport<Mount>(path('server/mount.ts'), { configFile: false, resolve: { alias } })
    server.middlewares.use(module.localBackEnd)
  },
}

const iconFolder = path('node_modules/@lucide/vue/dist/esm')
const iconFiles = new Map(
  [...readFileSync(`${iconFolder}/lucide-vue.mjs`, 'utf8').matchAll(/export \{(.*)\} from '\.\/icons\/(.*)'/g)].flatMap(
    ([, names, file]) => names!.split(',').map(name => [name.replace('default as', '').trim(), file!] as const),
  ),
)

type Shape = Record<string, string>

/** Each shape of an icon as a part of one path. */
const asPath: Record<string, (shape: Shape) => string> = {
  // If the path begins with a relative move, it starts from here.
  path: ({ d }) => `M0 0${d}`,
  line: ({ x1, y1, x2, y2 }) => `M${x1} ${y1}L${x2} ${y2}`,
  circle: ({ cx, cy, r }) =>
    `M${cx} ${cy}m-${r} 0a${r} ${r} 0 1 0 ${2 * Number(r)} 0a${r} ${r} 0 1 0-${2 * Number(r)} 0`,
  rect({ x, y, width, height, rx = '0' }) {
    const [across, down] = [width, height].map(length => Number(length) - 2 * Number(rx))
    const corner = (to: string) => `a${rx} ${rx} 0 0 1 ${to}`
    return `M${x} ${y}m${rx} 0h${across}${corner(`${rx} ${rx}`)}v${down}${corner(`-${rx} ${rx}`)}h-${across}${corner(`-${rx}-${rx}`)}v-${down}${corner(`${rx}-${rx}`)}z`
  },
}

/** Takes only the shapes of an icon from the library, which would draw them with more code and elements. */
const lightIcons: Plugin = {
  name: 'light-icons',
  enforce: 'post',
  transform: code =>
    code.includes('@lucide/vue')
      ? code.replace(/import \{([^}]*)\} from ['"]@lucide\/vue['"]/g, (_, names: string) =>
          names
            .split(',')
            .map(name => name.trim().split(' as '))
            .filter(([icon]) => icon)
            .map(([icon, name = icon]) => `import ${name} from 'virtual:icon/${iconFiles.get(icon!)}'`)
            .join(';'),
        )
      : undefined,
  resolveId: id => (id.startsWith('virtual:icon/') ? `\0${id}` : undefined),
  async load(id) {
    const [, file] = id.split('\0virtual:icon/')
    if (!file) return undefined
    const { __iconData } = await import(`${iconFolder}/icons/${file}`)
    const shapes = __iconData.node.map(([tag, shape]: [string, Shape]) => asPath[tag]!(shape)).join('')
    return `import { icon } from '@/ui/icon'; export default icon('${shapes}')`
  },
}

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
function firstPages(id: string, bundle: Bundle) {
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
  }
  return firstModules.get(id) ?? (id.includes('/@lucide/vue/') ? 'icons' : null)
}

const firstModules = new Map<string, string>()

function reachable(id: string, bundle: Bundle, found = new Set<string>()) {
  if (found.has(id)) return found
  found.add(id)
  bundle.getModuleInfo(id)?.importedIds.forEach(imported => reachable(imported, bundle, found))
  return found
}

/** Has the browser load the files of every start while it still reads the page. */
const preloadFirstPages: Plugin = {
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

      const link = (kind: string) => (file: string) =>
        `<link ${kind} crossorigin fetchpriority="high" href="/${file}" />`
      const links = [
        // All code waits for the settings.
        '<link rel="preload" as="script" href="/deployment.js" />',
        ...[...scripts].map(link('rel="modulepreload"')),
        ...[...styles].map(link('rel="preload" as="style"')),
      ]
      return html.replace('<script', `${links.join('\n    ')}\n    <script`)
    },
  },
}

/** Has the browser compile the first files while they arrive, beside the main thread. */
const compileEarly: Plugin = {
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

export default defineConfig({
  plugins: [vue(), lightIcons, backEnd, preloadFirstPages, compileEarly],
  // All components use `<script setup>`, so Vue's options API can be left out.
  define: { __VUE_OPTIONS_API__: 'false' },
  resolve: { alias },
  server: { port, strictPort: true, watch: { ignored: ['**/dist/**'] } },
  preview: { port, strictPort: true },
  build: {
    outDir: process.env.OUT_DIR ?? 'dist/app',
    emptyOutDir: true,
    target: 'es2022',
    modulePreload: { polyfill: false },
    // The gallery is only for development and the browser tests.
    rolldownOptions: {
      input: ['index.html', 'engage.html', ...(process.env.GALLERY ? ['gallery.html'] : [])],
      output: {
        codeSplitting: {
          groups: [{ name: firstPages, debugName: 'first pages' }],
          includeDependenciesRecursively: false,
        },
      },
    },
  },
  test: {
    include: ['src/**/*.test.ts', 'server/**/*.test.ts'],
    environment: 'jsdom',
    environmentOptions: { jsdom: { url: 'http://localhost:4000/' } },
    setupFiles: ['server/testing.ts'],
    testTimeout: 20_000,
  },
})
