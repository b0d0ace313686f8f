// Shows in somebody's own web site what they have shared: in the element `tlv-widget`, for the address `tlvAcc`.
{
  const { origin } = new URL(/** @type {HTMLScriptElement} */ (document.currentScript).src)
  const place = /** @type {HTMLElement} */ (document.getElementById('tlv-widget'))
  const { tlvAcc } = /** @type {{ tlvAcc?: string }} */ (/** @type {unknown} */ (window))

  /**
   * @param {string} tag
   * @param {Record<string, string | false>} values
   * @param {...Node} children
   */
  const make = (tag, values, ...children) => {
    const element = Object.assign(document.createElement(tag), values)
    element.append(...children)
    return element
  }

  /** @param {Record<'title' | 'comment' | 'source' | 'image' | 'date' | 'link', string>} share */
  const card = ({ title, comment, source, image, date, link }) => {
    const day = new Date(date).toLocaleDateString(document.documentElement.lang || undefined, { dateStyle: 'long' })
    const about = make('small', { textContent: [source, day].filter(Boolean).join(' · ') })
    const words = title ? [make('strong', { textContent: title })] : []
    const text = make('span', {}, ...words, make('span', { textContent: comment }), about)
    const picture = image ? [make('img', { src: image, alt: '', loading: 'lazy' })] : []
    return make('li', {}, make('a', { href: link, target: '_blank', rel: 'noopener' }, ...picture, text))
  }

  fetch(`${origin}/websiteShares?email=${encodeURIComponent(tlvAcc ?? '')}`, { credentials: 'include' })
    .then(answer => answer.json())
    .then(shares => place.replaceChildren(make('ul', {}, ...shares.slice(0, 10).map(card))))
    .catch(() => place.remove())
}
