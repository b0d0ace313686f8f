const PAUSE = 1000
let last = -Infinity

window.addEventListener('keydown', ({ key, timeStamp }) => key.length === 1 && (last = timeStamp), true)

/** Somebody is in the middle of a text: the next key isn't for a dialog that appears now. */
export const isTyping = () => performance.now() - last < PAUSE
