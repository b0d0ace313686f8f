import type { Component } from 'vue'
import type { RouteLocationNormalizedLoaded, RouteMeta, RouteRecordRaw } from 'vue-router'
import { allTexts } from '@/session/LangService'
import { paramsOf } from '@/session/navigation'

type Screen = NonNullable<RouteRecordRaw['component']>

/** Loads a screen when it is opened, and the texts of all screens with it. */
export const lazy = (load: () => Promise<{ default: Component }>) => async () => {
  const [screen] = await Promise.all([load(), allTexts()])
  return screen
}

/** The screen gets those of its route's parameters that it declares as props. */
export function route(name: string, path: string, component: Screen, meta: RouteMeta = {}): RouteRecordRaw {
  return { name, path, component, meta, props: to => screenProps(to, name) }
}

function screenProps(to: RouteLocationNormalizedLoaded, own: string) {
  if (to.name !== own) return {}
  const declared = (to.matched.at(-1)?.components?.default as { props?: object } | undefined)?.props ?? {}
  const given = Object.entries(paramsOf(to)).filter(([name]) => name in declared)
  return { key: `${to.meta.visit?.id ?? to.path} ${to.meta.lang}`, ...Object.fromEntries(given) }
}

/** A frame has no content of its own, so its address leads to the first page. */
export const frame = (name: string, path: string, component: Screen, meta: RouteMeta, children: RouteRecordRaw[]) => ({
  ...route(name, path, component, meta),
  redirect: '/sign-in',
  children,
})
