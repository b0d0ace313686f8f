/*
 * Browser tests for text messages: conversations, drafts, refused and failed messages, and
 * articles sent to clients. Tests about conversations begin with openTexts, and those about
 * articles with openFeed and shareBySMS. The helpers field, conversation and messages are looked
 * up on each use, so they follow the page from one conversation to the next. Several tests slow
 * the line down or break it, to see that late or lost answers don't disturb what the user is
 * doing.
 */
import { expect, test, type Page } from '@playwright/test'
import type { SmsMessage } from '@/sms/records'
import {
  alertDialog,
  button,
  cards,
  expectAccessible,
  menu,
  modal,
  openFeed,
  phone,
  signIn,
  slowDown,
  titleOf,
} from './helpers'

const field = (page: Page) => page.getByRole('textbox', { name: 'Enter a message' })
/**
 * The name becomes part of a pattern, so the plus sign of a phone number has to be written as
 * "\+". The anchor at the start keeps out buttons such as "More options Helen Brandt".
 */
const conversation = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) })
const messages = (page: Page) => page.getByRole('region', { name: 'Messages' }).getByRole('listitem')

/** The start page of this member is the list of conversations. */
async function openTexts(page: Page) {
  await signIn(page, 'smsonly')
  await expect(conversation(page, 'Helen Brandt')).toBeVisible()
}

/** Shares the first article of the feed, and returns its title. */
async function shareBySMS(page: Page) {
  const card = cards(page).first()
  // Read before the menu opens, so that callers can compare it with the message later.
  const title = await titleOf(card)
  await card.getByRole('button', { name: 'article options' }).click()
  await page.getByRole('menuitem', { name: 'Share by SMS' }).click()
  return title
}

test.describe('on a phone', () => {
  test.use({ ...phone, hasTouch: true })

  test('a contact from the phone’s address book has to opt in before the article is sent', async ({ page }) => {
    await page.goto('/sample/device?phone=t')
    await openFeed(page, 'member')
    await shareBySMS(page)
    await button(page, 'Open contacts').click()
    await button(page, 'Amara Osei').click()
    // Two messages are involved: the field first holds the request to opt in, and the text with
    // the link of the article takes its place after the contact has agreed.
    await expect(field(page)).toHaveValue(/Reply YES/)
    await button(page, 'Send').click()
    await expect(messages(page).last()).toContainText('has opted in')
    await expect(field(page)).toHaveValue(/http/)
  })

  test('an unread message is answered, and an unsent text is kept for its conversation', async ({ page }) => {
    await openTexts(page)
    await expectAccessible(page)
    await expect(conversation(page, String.raw`\+1 555 010 2277`)).toContainText('2')
    await conversation(page, String.raw`\+1 555 010 2277`).click()
    await expect(messages(page).last()).toContainText('send me the form again')
    await field(page).fill('Of course. Is tomorrow early enough?')
    await button(page, 'Send').click()
    // A count of 1 also fails if the message is shown twice.
    await expect(messages(page).filter({ hasText: 'Of course.' })).toHaveCount(1)
    await expect(messages(page).last()).toContainText('Yes, gladly!')
    await expectAccessible(page)

    // This text is left unsent. It has to appear as a draft in the list, stay out of Helen
    // Brandt's conversation, and be back in the field of its own.
    await field(page).fill('Then')
    await button(page, 'Back').click()
    await expect(conversation(page, String.raw`\+1 555 010 2277`)).toContainText('Draft · Then')
    await conversation(page, 'Helen Brandt').click()
    await expect(field(page)).toHaveValue('')
    await page.goBack()
    await conversation(page, String.raw`\+1 555 010 2277`).click()
    await expect(field(page)).toHaveValue('Then')
  })
})

test('a new conversation starts with a search, and a refused text can be corrected', async ({ page }) => {
  await openTexts(page)
  await button(page, 'New message').press('Enter')
  const to = page.getByRole('combobox')
  await expect(to).toBeFocused()
  await to.pressSequentially('joan')
  // The list has to be down to the one match before the arrow key, or Enter could choose someone
  // else.
  await expect(page.getByRole('option')).toHaveCount(1)
  await to.press('ArrowDown')
  await to.press('Enter')
  await expect(to).toHaveValue('Joanna Silva')
  await expectAccessible(page)

  await field(page).fill('This fund is risk-free')
  await field(page).press('Enter')
  await expect(alertDialog(page)).toContainText('risk-free')
  await alertDialog(page).getByRole('button').press('Enter')
  // The refused text stays in the field, where it can be corrected, and is sent with Enter once
  // more.
  await expect(field(page)).toHaveValue('This fund is risk-free')
  await field(page).fill('This fund has its risks')
  await field(page).press('Enter')
  await expect(messages(page).last()).toContainText('This fund has its risks')
  await expect(conversation(page, 'Joanna Silva')).toHaveAttribute('aria-current', 'true')
  await expectAccessible(page)
  // The conversation was created moments ago, and the reload has to open it again as the current
  // one.
  await page.reload()
  await expect(conversation(page, 'Joanna Silva')).toHaveAttribute('aria-current', 'true')

  // Unlike the refusal above, this is a lost connection: the message joins the list, marked as not
  // delivered, and can be sent again from there.
  await page.route('**/sendMessage*', route => route.abort())
  await field(page).fill('Shall we talk?')
  await field(page).press('Enter')
  await expect(messages(page).last()).toContainText('Not Delivered')
  await page.unrouteAll()
  await button(page, 'Try Again').click()
  await expect(messages(page).last()).not.toContainText('Not Delivered')
  // The second attempt must not leave a copy of the failed message behind.
  await expect(messages(page).filter({ hasText: 'Shall we talk?' })).toHaveCount(1)
})

test('on a slow line, the next new message begins while the first is on its way, and each has its own words', async ({
  page,
}) => {
  // Asks the server directly what it has stored for a number, whatever the page shows.
  const sentTo = async (contactId: string) => {
    const answer = await page.request.post('/getMessages', { data: { contactId } })
    return ((await answer.json()) as SmsMessage[]).map(({ message }) => message)
  }
  // Prepares a message without sending it. The field has to be empty first, which shows that the
  // words of the message before have not been carried over.
  const write = async (number: string, text: string) => {
    await button(page, 'New message').click()
    await expect(field(page)).toHaveValue('')
    await page.getByRole('combobox').fill(number)
    await field(page).fill(text)
  }
  await openTexts(page)
  // The line is slowed after the list has appeared, so the delay affects the messages and not the
  // start.
  await slowDown(page, 1)
  await write('(555) 222-1111', 'test:refused')
  await field(page).press('Enter')
  await write('(555) 222-2222', 'Half written')
  // The refusal of the first message arrives while the second is being written, so the alert has
  // to name the number it is about: (555) 222-1111 appears as +1 555 222 1111. Cancelling it must
  // leave the words of the second untouched.
  await expect(alertDialog(page)).toContainText('+1 555 222 1111')
  await alertDialog(page).getByRole('button', { name: 'Cancel' }).click()
  await expect(field(page)).toHaveValue('Half written')

  await page.reload()
  await expect(field(page)).toHaveValue('Half written')
  // The refused message is kept with its own conversation, while the field still holds the words
  // for the other number.
  await expect(conversation(page, String.raw`\+1 555 222 1111`)).toContainText('Not Delivered · test:refused')
  await field(page).press('Enter')
  await expect(conversation(page, String.raw`\+1 555 222 2222`)).toContainText('Half written')
  await conversation(page, 'Helen Brandt').click()
  await expect(messages(page).last()).toContainText('See you on Thursday')
  // The list may show the message before the server has it, so the server is asked repeatedly. The
  // refused message must not be stored there at all.
  await expect.poll(() => sentTo('+15552222222')).toContain('Half written')
  expect(await sentTo('+15552221111')).toEqual([])
})

test('on a slow line, late messages leave the focus where the user types by now', async ({ page }) => {
  await openTexts(page)
  await slowDown(page, 1)
  const search = page.getByRole('searchbox')
  await conversation(page, 'Helen Brandt').click()
  // The search is clicked without waiting for the messages. When they arrive on the slow line, the
  // focus has to stay in the search.
  await search.click()
  await expect(messages(page).last()).toContainText('See you on Thursday')
  await expect(search).toBeFocused()

  await conversation(page, 'Omar Haddad').click()
  // The same with a dialog: the messages arrive behind it, and its text field keeps the focus.
  await button(page, 'Edit contact name').click()
  await expect(page.getByText('Does Tuesday at nine suit you?')).toBeVisible()
  await expect(modal(page).getByRole('textbox')).toBeFocused()
  await button(page, 'Cancel').click()

  await conversation(page, 'Helen Brandt').click()
  // When nothing else is pressed in the meantime, the focus does go to the message field.
  await expect(field(page)).toBeFocused()
})

test('after deleting a text or a conversation, the user goes on with the one at its place', async ({ page }) => {
  await openTexts(page)
  // This finds whatever has the focus at the time of use, so the same locator serves before and
  // after a deletion.
  const focused = page.locator(':focus')
  // Works on the focused element, so a "More options" button has to have the focus before the
  // call.
  const deleteHere = async () => {
    await focused.press('Enter')
    await page.getByRole('menuitem', { name: 'Delete' }).press('Enter')
    await alertDialog(page).getByRole('button', { name: 'Yes' }).press('Enter')
  }
  await button(page, 'More options Helen Brandt').focus()
  await deleteHere()
  await expect(conversation(page, 'Helen Brandt')).toHaveCount(0)
  // The dot asks for a name after the words, so the focus has to be on the button of another
  // conversation.
  await expect(focused).toHaveAccessibleName(/^More options ./)

  await conversation(page, 'Ruth Adeyemi').press('Enter')
  // Remembered before the deletion, because last() means a different message afterwards.
  const last = await messages(page).last().innerText()
  await messages(page).last().getByRole('button', { name: 'More options' }).focus()
  await deleteHere()
  await expect(messages(page).last()).not.toContainText(last)
  await expect(messages(page).last().getByRole('button', { name: 'More options' })).toBeFocused()
})

test('a long conversation opens at its end, keeps its place, and shows no alerts without a connection', async ({
  page,
}) => {
  // Installed before the page opens, so that the timers it starts can be moved on later.
  await page.clock.install()
  await openTexts(page)
  await conversation(page, 'Ruth Adeyemi').click()
  const history = page.getByRole('region', { name: 'Messages' })
  await expect(messages(page).last()).toBeInViewport()
  const atFirst = await messages(page).count()
  // Fewer than 100 at the start leaves older messages to be loaded by scrolling.
  expect(atFirst).toBeLessThan(100)

  // Older messages load above the visible ones, which stay in place.
  const oldest = await messages(page).first().elementHandle()
  // The handle above stays with one message, whereas first() would move on to a newly loaded one.
  // Positions count backwards here, with 0 at the end of the conversation, so a large negative
  // value scrolls up to the oldest message.
  await history.evaluate(box => (box.scrollTop = -box.scrollHeight))
  await expect.poll(() => messages(page).count()).toBeGreaterThan(atFirst)
  // Messages inserted above could push this one far down. Its upper edge has to stay between 100
  // and 300 pixels from the top of the window.
  expect((await oldest!.boundingBox())!.y).toBeGreaterThan(100)
  expect((await oldest!.boundingBox())!.y).toBeLessThan(300)

  const before = (await oldest!.boundingBox())!.y
  const lost: string[] = []
  // The comma notes the address first and then returns the result of abort.
  await page.route(/getMessages|getSMSConversations/, route => (lost.push(route.request().url()), route.abort()))
  // The clock goes on in steps of 10 seconds until at least three requests have failed, so the
  // checks below come after repeated losses and not just one.
  await expect(async () => {
    await page.clock.fastForward('00:10')
    expect(lost.length).toBeGreaterThan(2)
  }).toPass()
  await expect(alertDialog(page)).toHaveCount(0)
  expect((await oldest!.boundingBox())!.y).toBe(before)
})

test('an article is sent to a client by text message', async ({ page }) => {
  await openFeed(page, 'member')
  const title = await shareBySMS(page)
  await page.getByRole('combobox').pressSequentially('helen')
  await page.getByRole('option', { name: /Helen Brandt/ }).click()
  // The earlier messages are awaited before sending, so that the last message afterwards is the
  // new one.
  await expect(messages(page).last()).toContainText(/Helen Brandt.*Thursday/)
  await button(page, 'Send').click()
  await expect(messages(page).last()).toContainText('You')
  await expect(messages(page).last()).toContainText(title)
  await expect(field(page)).toHaveValue('')
})

test('right after “Share by SMS”, a client in the list gets the article; after any other press, it stays behind', async ({
  page,
}) => {
  await openFeed(page, 'member')
  const title = await shareBySMS(page)
  await expect(page.getByRole('combobox')).toBeFocused()
  // This is the first press after "Share by SMS", so the article comes along: its title, one more
  // line, and a line break at the end.
  await conversation(page, 'Ruth Adeyemi').click()
  await expect(messages(page).last()).toContainText('Have a good weekend!')
  await expect(field(page)).toHaveValue(new RegExp(`^${title}\n.*\n$`))
  await conversation(page, 'Helen Brandt').click()
  // The messages show that the conversation is open. Without waiting for them, the check of the
  // field could come too early.
  await expect(messages(page).last()).toContainText('See you on Thursday')
  await expect(field(page)).toHaveValue('')

  await menu(page).getByRole('link', { name: 'Home' }).click()
  await shareBySMS(page)
  // This click into the field for the recipient is the other press. It is enough to leave the
  // article behind, so the conversation chosen next has an empty field.
  await page.getByRole('combobox').click()
  await conversation(page, 'Ruth Adeyemi').click()
  await expect(messages(page).last()).toContainText('Have a good weekend!')
  await expect(field(page)).toHaveValue('')
})
