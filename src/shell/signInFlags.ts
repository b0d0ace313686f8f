/** How the page's address narrows the ways to sign in. */
export function signInFlags(page = window.location.href) {
  const address = page.toLowerCase()
  const sso = address.match(/[?&]sso=(true|false)/)?.[1]
  return { sso: sso ? sso === 'true' : null, social: address.match(/[?&]social=([^&#]*)/)?.[1] ?? null }
}
