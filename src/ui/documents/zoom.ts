import { nextTick, ref, type Ref } from 'vue'

const LEAST = 0.5
const MOST = 5
const STEP = 1.25
/** The most that one wheel event counts. A trackpad sends many small ones. */
const MOST_PER_EVENT = 25

interface Point {
  clientX: number
  clientY: number
}

/** Zooms the pages in a scrolled box; 1 fits their width. The point in the middle or under the fingers stays there. */
export function useZoom(box: Readonly<Ref<HTMLElement | null>>) {
  const zoom = ref(1)

  async function zoomTo(wanted: number, at?: Point) {
    zoom.value = Math.min(MOST, Math.max(LEAST, wanted))
    if (!box.value) return
    const { scrollLeft, scrollTop, scrollWidth, scrollHeight, clientWidth, clientHeight } = box.value
    const { left, top } = box.value.getBoundingClientRect()
    const x = at ? at.clientX - left : clientWidth / 2
    const y = at ? at.clientY - top : clientHeight / 2
    await nextTick()
    const { scrollWidth: width, scrollHeight: height } = box.value
    box.value.scrollTo(((scrollLeft + x) * width) / scrollWidth - x, ((scrollTop + y) * height) / scrollHeight - y)
  }

  const zoomIn = () => zoomTo(zoom.value * STEP)
  const zoomOut = () => zoomTo(zoom.value / STEP)

  const keys: Record<string, () => unknown> = { '+': zoomIn, '=': zoomIn, '-': zoomOut, 0: () => zoomTo(1) }

  function keydown(event: KeyboardEvent) {
    if (event.ctrlKey || event.metaKey || event.altKey || !keys[event.key]) return
    event.preventDefault()
    void keys[event.key]!()
  }

  /** Browsers report a pinch on a trackpad as a wheel event with Ctrl. */
  function wheel(event: WheelEvent) {
    if (!event.ctrlKey) return
    event.preventDefault()
    void zoomTo(zoom.value * Math.exp(-Math.min(MOST_PER_EVENT, Math.max(-MOST_PER_EVENT, event.deltaY)) / 100), event)
  }

  /** The distance of the two fingers at the last event. */
  let apart = 0
  const distance = ([one, other]: Touch[]) =>
    Math.hypot(one!.clientX - other!.clientX, one!.clientY - other!.clientY) || 1

  function touchstart({ touches }: TouchEvent) {
    if (touches.length === 2) apart = distance([...touches])
  }

  function touchmove(event: TouchEvent) {
    if (event.touches.length !== 2) return
    event.preventDefault()
    const fingers = [...event.touches]
    const growth = distance(fingers) / apart
    apart *= growth
    const middle = (side: keyof Point) => (fingers[0]![side] + fingers[1]![side]) / 2
    void zoomTo(zoom.value * growth, { clientX: middle('clientX'), clientY: middle('clientY') })
  }

  return { zoom, zoomIn, zoomOut, gestures: { keydown, wheel, touchstart, touchmove } }
}
