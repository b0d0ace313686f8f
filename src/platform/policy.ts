import { deployment } from './deployment'

const originOf = (address: string) => /^https?:\/\/[^/]+/.exec(address)?.[0] ?? ''

/**
 * Lets this page load, and send to, only what the product needs. The servers stand in the deployment's settings, so the
 * page gets its policy at the start. What an additional policy of the web server must allow is here, too.
 */
export function setPolicy() {
  const { app, serverURL, documentViewerURL, documentViewerHosts } = deployment
  const server = app ? originOf(serverURL) : ''
  const viewer = [originOf(documentViewerURL), ...documentViewerHosts].join(' ')
  const content = `
    default-src 'self';
    script-src 'self' ${viewer};
    style-src 'self' 'unsafe-inline';
    img-src * data: blob:;
    media-src * data: blob:;
    font-src 'self' data:;
    connect-src 'self' blob: ${server} ${viewer};
    frame-src 'self' https:;
    worker-src 'self' blob:;
    object-src 'none';
    base-uri 'self'`
  const policy = Object.assign(document.createElement('meta'), { httpEquiv: 'Content-Security-Policy', content })
  document.head.append(policy)
}
