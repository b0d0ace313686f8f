import { createRouter, createWebHistory } from 'vue-router'
import { useRouterOf } from '@/session/navigation'
import { routes } from './routes'

export const history = createWebHistory('#!')
export const router = createRouter({ history, routes })

useRouterOf(router)
router.beforeEach(to => (to.meta.permission?.() === false ? '/sign-in' : true))
