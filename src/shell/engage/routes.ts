/*
 * Defines the sign-in page and, under `/main`, the screens that share the `EngageHeader`. Unknown
 * addresses and `/loading` lead to the sign-in page.
 */
import type { RouteRecordRaw } from 'vue-router'
import EngageHeader from '../menu/EngageHeader.vue'
import { frame, lazy, route } from '../route'
import EngageSignIn from './EngageSignIn.vue'

/**
 * Three routes show this one component. `EngageSignInCtrl` opens two of them by their address,
 * `/main/plugin` and `/main/pluginCompose`, so these paths have to change together with it.
 */
const Engage = lazy(() => import('@/prospects/contacts/Engage.vue'))

/** The screens of the engage build. */
export const routes: RouteRecordRaw[] = [
  route('signin', '/sign-in', EngageSignIn),
  { name: 'loading', path: '/loading', redirect: '/sign-in' },
  frame('main', '/main', EngageHeader, {}, [
    route(
      'main.compose',
      'compose',
      lazy(() => import('@/compose/Compose.vue')),
    ),
    route('main.engage', 'engage', Engage),
    route('main.plugin', 'plugin', Engage),
    route('main.pluginCompose', 'pluginCompose', Engage),
    route(
      'main.contact',
      'contact',
      lazy(() => import('@/prospects/contacts/Contact.vue')),
    ),
    route(
      'main.contactShare',
      'contactShare',
      lazy(() => import('@/prospects/contacts/ContactShare.vue')),
    ),
  ]),
  { path: '/:elsewhere(.*)*', redirect: '/sign-in' },
]
