/*
 * Connects the back end to a Node server as middleware: calls with a route go to the app, other
 * JSON calls get a logged 404, and the rest passes on.
 */
import { getRequestListener } from '@hono/node-server'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { answers, app } from './app'

/**
 * Keeps the adapter from replacing the global `Request` and `Response` of the process.
 */
const respond = getRequestListener(app.fetch, { overrideGlobalObjects: false })

/** Answers the calls of the client, and leaves the page's own files to `next`. */
export function localBackEnd(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const { pathname } = new URL(request.url ?? '/', 'http://localhost')
  const method = request.method ?? 'GET'
  if (answers(method === 'HEAD' ? 'GET' : method, pathname)) return void respond(request, response)
  if (!request.headers.accept?.startsWith('application/json')) return next()
  console.error(`The local back end has no answer for ${method} ${pathname}`)
  response.writeHead(404).end()
}
