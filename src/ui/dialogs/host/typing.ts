const PAUSE = 1000
let last = -Infinity

window.addEventListener('keydown', ({ key, timeStamp }) => key.length === 1 && (last = timeStamp), true)

/** The user is typing: the next key isn't meant for a dialog that appears now. */
export const isTyping = () => performance.now() - last < PAUSE
