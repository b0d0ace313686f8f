/** Where a character of an element's text stands on the page. */
export function placeOf(element: Element, character: number): DOMRect {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  let text = texts.nextNode() as Text
  while (character >= text.length) {
    character -= text.length
    text = texts.nextNode() as Text
  }
  const range = document.createRange()
  range.setStart(text, character)
  range.setEnd(text, character + 1)
  return range.getBoundingClientRect()
}

/** Scrolls to a character of an element's text. */
export function scrollToPlace(element: Element, character: number) {
  const { height, top } = placeOf(element, character)
  const mark = document.createElement('i')
  const from = top - element.getBoundingClientRect().top
  mark.style.cssText = `position: absolute; top: ${from}px; height: ${height}px; scroll-margin: 16px`
  element.append(mark)
  mark.scrollIntoView({ block: 'nearest' })
  mark.remove()
}
