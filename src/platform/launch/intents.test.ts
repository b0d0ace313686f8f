/*
 * Checks what a link asks for, both at a page's start, from its address and local storage, and
 * while the phone app runs, through a receiver of mocks. Each test gets its own copy of the
 * modules and a clock that stands still, so a link to the running app is followed by an explicit
 * step of the timers before the receiver's calls are counted.
 */
import { beforeEach, expect, test, vi } from 'vitest'

let module: typeof import('./intents') & typeof import('./deepLinks')

const receiver = () => ({
  customURLoaded: vi.fn(),
  customArticleLoaded: vi.fn(),
  customEcommLoaded: vi.fn(),
  invited: vi.fn(),
  loadOAuth: vi.fn(),
})

/**
 * The hash ends up only in `href`, where the start looks for the bookmarks path.
 */
const page = (address: string) => {
  const url = new URL(address, 'http://localhost/')
  return { search: url.search, href: url.href }
}

/** A new page starts with empty intents and no retries. */
beforeEach(async () => {
  vi.resetModules()
  vi.useFakeTimers()
  // Imported after the reset: `intents` is one object per loaded module, and a copy from the test
  // before would still hold its values.
  module = { ...(await import('./intents')), ...(await import('./deepLinks')) }
  return () => vi.useRealTimers()
})

// Keys match in any case, and the first of two equal keys counts. "100%" is no valid encoding, so
// it has to come through unchanged instead of throwing.
test.each([
  [
    '/?UTS=https%3A%2F%2Fa.example%2F%3Fb&stream=Sales&comment=Hi',
    { urlIntent: 'https://a.example/?b', composeStream: 'Sales', composeComment: 'Hi' },
  ],
  ['/?uts=a&uts=b', { urlIntent: 'a', composeComment: '' }],
  ['/?artid=7&email=a%40b.example&n=t', { artidIntent: '7', emailIntent: 'a@b.example', newAccount: true }],
  ['/?ats=100%', { articleIntent: '100%' }],
  ['/#!/main/articles/Bookmarks', { bookmarksIntent: true }],
])('what a page opened at %s asks for', (address, wanted) => {
  module.readStartIntents(page(address))
  expect(module.intents).toMatchObject(wanted)
})

test('a start takes over a stored link once, and the page’s address wins over it', () => {
  localStorage.setItem('emailToShare', 'a%40b.example')
  localStorage.setItem('sidToShare', 'old')
  // A stored "false" holds the bookmarks back for one start, although the address names them, and
  // is removed by that.
  localStorage.setItem('bookmarksIntent', 'false')
  module.readStartIntents(page('/?sid=new#!/main/articles/Bookmarks'))
  expect(module.intents).toMatchObject({
    emailIntent: 'a@b.example',
    streamIntent: 'new',
    artidIntent: null,
    bookmarksIntent: false,
  })
  expect(localStorage).toHaveLength(0)
})

test('a link to the running app hands over only what it holds', () => {
  const application = receiver()
  module.receiveIntents(application)
  localStorage.setItem('articleToShare', 'earlier')
  module.handleOpenURL('amplisto://open?ecommSch=9')
  // The article of an earlier link must not come along with this one.
  expect(localStorage.getItem('articleToShare')).toBe('')
  module.handleOpenURL('amplisto://open?ats=https%3A%2F%2Fa.example&sid=3')
  vi.runAllTimers()
  // Called once although two links came: the second must not deliver the "9" again.
  expect(application.customEcommLoaded).toHaveBeenCalledExactlyOnceWith({
    ecommSubscribeIntent: null,
    ecommScheduleIntent: '9',
  })
  expect(application.customArticleLoaded).toHaveBeenCalledExactlyOnceWith({
    articleIntent: 'https://a.example',
    streamIntent: '3',
    sURLIntent: null,
    artidIntent: null,
    emailIntent: null,
  })
  expect(application.customURLoaded).not.toHaveBeenCalled()
})

test('a link to a stream opens it at once, and leaves nothing for the next start', () => {
  const application = receiver()
  module.receiveIntents(application)
  module.handleOpenURL('amplisto://?sid=3&sSubModal=open')
  vi.runAllTimers()
  expect(application.customArticleLoaded).toHaveBeenCalledExactlyOnceWith({
    streamIntent: '3',
    streamSubModalIntent: 'open',
  })
  // Anything left under these keys would be taken over by `readStartIntents` at the next start.
  expect([localStorage.getItem('sidToShare'), localStorage.getItem('sSubModal')]).toEqual([null, null])
})

test('a link that comes before the app is ready is tried again, four times per page', () => {
  const application = receiver()
  module.handleOpenURL('amplisto://open?uts=a')
  // Nobody listens for the first 350 ms, so the attempt that succeeds has to come before 450 ms.
  vi.advanceTimersByTime(350)
  module.receiveIntents(application)
  vi.advanceTimersByTime(100)
  expect(application.customURLoaded).toHaveBeenCalledOnce()
})
