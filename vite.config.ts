import vue from '@vitejs/plugin-vue'
import { runnerImport, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { asDelivered } from './build/delivery.ts'
import { compileEarly, firstPages, loadFirstPages, newSettings } from './build/firstFiles.ts'
import { lightIcons } from './build/icons.ts'
import { path } from './build/path.ts'

const port = Number(process.env.PORT ?? 4000)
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

export default defineConfig({
  plugins: [vue(), lightIcons, backEnd, asDelivered, loadFirstPages, newSettings, compileEarly],
  // All components use `<script setup>`, so Vue's options API can be left out.
  define: { __VUE_OPTIONS_API__: 'false' },
  resolve: { alias },
  server: { port, strictPort: true, watch: { ignored: ['**/dist/**'] } },
  preview: { port, strictPort: true },
  build: {
    outDir: process.env.OUT_DIR ?? 'dist/app',
    emptyOutDir: true,
    target: 'es2022',
    // Safari never asks again for a preloaded file that got lost, not even when the user loads the page again.
    modulePreload: false,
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
