import { expect } from '@playwright/test'
import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { connect, createServer, type AddressInfo, type Socket } from 'node:net'

/** WebKit is the engine of Safari. Debian has it in the packages `webkit2gtk-driver` and `xvfb`. */
export const hasWebKit = ['WebKitWebDriver', 'Xvfb'].every(program => spawnSync('which', [program]).status === 0)

const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'

/** Opens a window of this size on a screen of its own. */
export async function openWebKit(width: number, height: number) {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1200x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const [display] = await once(screen.stdio[3]!, 'data')
  const port = await freePort()
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    env: { ...process.env, DISPLAY: `:${String(display).trim()}`, LANG: 'en_CA.UTF-8', LANGUAGE: 'en_CA' },
    // With its own group, its browser stops as well.
    detached: true,
    stdio: 'ignore',
  })

  function stop() {
    process.off('exit', stop)
    process.kill(-driver.pid!)
    screen.kill()
  }
  // A test may be stopped before it can close the window.
  process.on('exit', stop)

  async function ask(method: 'GET' | 'POST' | 'DELETE', path: string, body?: object) {
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body) })
    const { value } = await answer.json()
    if (!answer.ok) throw new Error(value.message)
    return value
  }
  await expect(() => ask('GET', '/status')).toPass()
  const { sessionId } = await ask('POST', '/session', { capabilities: {} })
  const tell = (path: string, body: object) => ask('POST', `/session/${sessionId}${path}`, body)
  await tell('/window/rect', { width, height })

  /** The first control in sight whose name contains this. In a dialog, only its own controls can be used. */
  async function control(name: string): Promise<string> {
    const script = `
      const shown = [...document.querySelectorAll('[role$=dialog]')].at(-1) ?? document
      return [...shown.querySelectorAll('a, button, input, textarea')].find(control =>
        control.checkVisibility() && (control.ariaLabel || control.textContent).includes(arguments[0]))`
    const found = await tell('/execute/sync', { script, args: [name] })
    if (!found) throw new Error(`There is no control “${name}”.`)
    return `/element/${found[ELEMENT]}`
  }

  return {
    open: (url: string) => tell('/url', { url }),
    press: (name: string) => expect(async () => tell(`${await control(name)}/click`, {})).toPass(),
    type: (name: string, text: string) => expect(async () => tell(`${await control(name)}/value`, { text })).toPass(),
    text: (): Promise<string> => tell('/execute/sync', { script: 'return document.body.innerText', args: [] }),
    close: stop,
  }
}

async function listen(take: (socket: Socket) => void = () => {}) {
  const server = createServer(take).listen(0)
  await once(server, 'listening')
  return { server, port: (server.address() as AddressInfo).port }
}

async function freePort() {
  const { server, port } = await listen()
  server.close()
  return port
}

/** Another way to the server on this port, which can be lost for a while. */
export async function connectionTo(target: string) {
  const sockets = new Set<Socket>()
  let isLost = false
  const { server, port } = await listen(near => {
    const far = connect(Number(target), 'localhost')
    near.pipe(far).pipe(near)
    for (const socket of [near, far]) {
      sockets.add(socket)
      // When one end closes, the other does too.
      socket.on('error', () => {}).on('close', () => [near, far].forEach(end => end.destroy()))
    }
    if (isLost) near.resetAndDestroy()
  })
  function lose() {
    isLost = true
    sockets.forEach(socket => socket.resetAndDestroy())
  }
  function close() {
    server.close()
    lose()
  }
  return { url: `http://localhost:${port}`, lose, restore: () => (isLost = false), close }
}
