/** The elements that move or fade while a card is swiped. */
interface CardParts {
  card: HTMLElement
  content: HTMLElement
  keepMark: HTMLElement
  passMark: HTMLElement
}

interface Swipe {
  canMove: () => boolean
  thrown: (keep: boolean) => void
  /** Called when a thrown card is off the screen. */
  gone: () => void
}

/** A shorter movement (in pixels) is a tap. */
const SLOP = 8
/** A card is thrown out when it was moved over this part of its width, or with this speed (pixels per ms). */
const DECIDED = 0.35
const FLUNG = 0.5
/** The speed is measured over the last part of the movement, in ms. */
const RECENT = 100

const SPRING = { duration: 500, easing: 'cubic-bezier(0.25, 1.35, 0.4, 1)' }

const still = window.matchMedia?.('(prefers-reduced-motion: reduce)')
const at = (x: number) => `translate3d(${x}px, 0, 0) rotate(${x / 24}deg)`

/**
 * Lets a card follow the finger, and throws it out: to the right to keep it, to the left to pass it. Buttons do the
 * same with `throwOut`. The card moves without Vue, so that nothing else is drawn meanwhile.
 */
export function makeSwipeable({ card, content, keepMark, passMark }: CardParts, swipe: Swipe) {
  let held: { pointer: number; from: number; moves: boolean } | undefined
  let x = 0
  let trail: { x: number; time: number }[] = []
  let motion: Animation | undefined
  let flies = false
  let opacity = 1

  /** Fades in steps, so that most movements only change the card's place. */
  function fade(amount: number) {
    const part = Math.round(amount * 10) / 10
    const visible = Math.max(0, Math.round((1 - Math.abs(part)) * 10) / 10)
    if (visible === opacity) return
    opacity = visible
    content.style.opacity = String(visible)
    keepMark.style.opacity = part > 0 ? '1' : '0'
    passMark.style.opacity = part < 0 ? '1' : '0'
  }

  function moveTo(index: number) {
    x = index
    card.style.transform = at(x)
    fade(x / card.offsetWidth)
  }

  function animate(to: number, timing: KeyframeAnimationOptions) {
    motion = card.animate([{ transform: at(x) }, { transform: at(to) }], {
      ...timing,
      ...(still?.matches && { duration: 0 }),
    })
    return motion.finished
  }

  function throwOut(keep: boolean, speed = 0) {
    if (flies || !swipe.canMove()) return
    flies = true
    swipe.thrown(keep)
    fade(keep ? 1 : -1)
    const target = window.innerWidth * (keep ? 1 : -1)
    const duration = Math.min(300, Math.abs(target - x) / Math.max(3, Math.abs(speed)))
    // The animation fails when the card is removed from the page meanwhile.
    animate(target, { duration, easing: speed ? 'linear' : 'ease-in', fill: 'forwards' }).then(swipe.gone, () => {})
  }

  function comeBack() {
    animate(0, SPRING).catch(() => {})
    card.style.transform = ''
    x = 0
    fade(0)
  }

  card.addEventListener('pointerdown', event => {
    if (event.button || !event.isPrimary || flies || !swipe.canMove()) return
    held = { pointer: event.pointerId, from: event.clientX, moves: false }
  })

  card.addEventListener('pointermove', event => {
    if (held?.pointer !== event.pointerId) return
    if (!held.moves) {
      if (Math.abs(event.clientX - held.from) < SLOP) return
      // The card may still be springing back.
      const now = new DOMMatrix(getComputedStyle(card).transform).m41
      motion?.cancel()
      held = { ...held, from: held.from - now, moves: true }
      trail = []
      card.setPointerCapture(event.pointerId)
    }
    moveTo(event.clientX - held.from)
    trail = [...trail.filter(({ time }) => event.timeStamp - time < RECENT), { x, time: event.timeStamp }]
  })

  function release(event: PointerEvent) {
    const moved = held?.pointer === event.pointerId && held.moves
    held = undefined
    if (!moved) return
    const [first] = trail.filter(({ time }) => event.timeStamp - time < RECENT)
    const speed = first ? (x - first.x) / Math.max(1, event.timeStamp - first.time) : 0
    const isFlung = Math.abs(speed) > FLUNG && speed * x > 0
    const isDecided = Math.abs(x) > card.offsetWidth * DECIDED && speed * x >= 0
    // Another card may have come back on top of this one.
    if (event.type === 'pointerup' && swipe.canMove() && (isFlung || isDecided)) throwOut(x > 0, speed)
    else comeBack()
  }
  card.addEventListener('pointerup', release)
  card.addEventListener('pointercancel', release)

  return { throwOut, stop: () => motion?.cancel() }
}
