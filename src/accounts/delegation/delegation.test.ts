/*
 * Plays delegations through from both sides, with the real controllers and service against the
 * sample server. `start` signs a person in and loads their settings, the controllers act, and
 * `answer` presses the popup buttons they wait for. Calling `start` again within a test switches
 * the person while the server keeps its data, so one side can see what the other has done.
 * Expected names and texts rest on the sample people and the English texts.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { get, send } from '@/session/http'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { emptyState } from '@/session/user/state'
import {
  getAccountOwners,
  loadAccountOwnersSettings,
  loadSettings,
  notifyForNewDelegationApproval,
  user,
} from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import type { SampleName } from '@server/sample/person'
import { loseAnswers, requests, signInAs } from '@server/testing'
import { AddDelegateCtrl, RightsCtrl, UpdatePermissionsCtrl } from './delegates/DelegateFormCtrl'
import { DelegatesCtrl } from './delegates/DelegatesCtrl'
import { AccountOwnersCtrl } from './owners/AccountOwnersCtrl'
import { reviewSections } from './owners/profileReview'

// Changing to another account is only recorded here, not carried out. The import below receives
// this mock, so a test can check its calls.
vi.mock(import('@/session/user/ownersAccount'), async () => ({ loadOwnersAccount: vi.fn() }))
const { loadOwnersAccount } = await import('@/session/user/ownersAccount')

// The texts must be loaded before a controller runs, because controllers read them from `langDoc`
// and the tests compare the wording.
beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

/**
 * The order matters: the sign-in decides whose settings are loaded, and the empty state removes
 * what the previous person left in `user`.
 */
async function start(name: SampleName) {
  await signInAs(name)
  Object.assign(user, emptyState(), { complianceVendor: 'ng' })
  root.enterprise = true
  await loadSettings()
}

// Some tests expect no error at the end, so one from an earlier test must not remain.
beforeEach(() => void (root.errorObj = null))

/** Presses a button of the next popup and returns the popup's text. */
async function answer(index: number) {
  // The popup may open only after a server call, so this waits for it. Exactly one may be open, or
  // the button could belong to another question.
  const popup = await vi.waitFor(() => {
    expect(popups).toHaveLength(1)
    return popups[0]!
  })
  popup.tap(popup.buttons[index]!)
  return `${String(popup.title)}: ${String(popup.body)}`
}

const names = (people: { firstName: string }[]) => people.map(({ firstName }) => firstName).join(' ')

/**
 * Only omitted names get the defaults; an empty string stays empty, which the rows about missing
 * names rely on.
 */
function fill(form: ReturnType<typeof AddDelegateCtrl>, email: string, firstName = 'Ada', lastName = 'Low') {
  form.delegateEmail.value = email
  form.delegateFName.value = firstName
  form.delegateLName.value = lastName
  form.rights.content = true
}

describe('an account owner', () => {
  const northlight = (name: string) => `${name}@northlight.example`

  // `told` is a part of the popup's text. With `asks` false, the form finds the problem itself and
  // sends nothing; the other rows need the server's refusal.
  test.each<[why: string, form: [email: string, firstName?: string, lastName?: string], told: string, asks?: boolean]>([
    ['a broken address', ['ada'], 'Email not valid.', false],
    ['no first name', [northlight('ada'), ''], 'First name must be filled out.', false],
    ['no last name', [northlight('ada'), 'Ada', ''], 'Last name must be filled out.', false],
    ['a delegate who was asked before', [northlight('priya.nair')], 'Delegate has already been requested.', false],
    ['the owner', [northlight('camille.tremblay')], 'Unable to delegate to yourself.'],
    ['an outsider', ['ada@low.example'], 'following email domains: northlight.example, northlight-partners.example'],
    ['an unknown colleague', [northlight('ada')], 'a delegate that is not in the system'],
    ['a deactivated colleague', [northlight('victor.stahl')], 'not able to access the system'],
    ['a super publisher', [northlight('tom.okafor')], 'a delegate that is a Super Publisher'],
    [
      'a user with delegates',
      [northlight('daniel.roth'), 'Dan', 'Roth'],
      'cannot complete your delegate request: The requested delegate is already a Tolvaro user, and has their own existing delegates. Please have Dan Roth remove',
    ],
  ])('is told why %s can’t be a delegate, and keeps the form', async (_, form, told, asks = true) => {
    await start('french')
    const close = vi.fn()
    const VM = AddDelegateCtrl(close)
    fill(VM, ...form)
    // Not awaited yet: `addDelegate` goes on only after the popup is answered, so waiting here
    // would block the test.
    const adding = VM.addDelegate()
    expect(await answer(0)).toContain(told)
    await adding
    expect(requests.includes('POST /requestDelegate')).toBe(asks)
    // The form is kept when `close` was never called and the typed address is still there.
    expect([close.mock.calls.length, VM.delegateEmail.value]).toEqual([0, form[0]])
  })

  test('invites a delegate, changes the rights and ends the delegation; the delegate sees the same', async () => {
    await start('listview')
    const VM = DelegatesCtrl()
    const close = vi.fn()
    const form = AddDelegateCtrl(close)
    fill(form, northlight('maya.lindgren'))
    void form.addDelegate()
    expect(await answer(0)).toContain('The Delegate must approve this request')
    // `addDelegate` itself was not awaited, so the test waits until the form has closed. Mina was
    // already pending before the invitation.
    await vi.waitFor(() =>
      expect([close.mock.calls.length, names(VM.pendingDelegates.value)]).toEqual([1, 'Maya Mina']),
    )

    const update = UpdatePermissionsCtrl(VM.pendingDelegates.value[0]!, close)
    // "Content" is already ticked, since the form starts from the rights given in the invitation.
    // All three are thus granted afterwards.
    Object.assign(update.rights, { eCommunication: true, profile: true })
    await update.updateDelegate()
    const grant = { content: 1, eCommunication: 1, profile: 1 }
    // The rights come back as 1, not `true`. Changing them doesn't approve the request:
    // `activated` stays 0.
    expect(VM.pendingDelegates.value[0]!.permissions).toEqual({ ...grant, activated: 0 })

    // Now the invited person signs in and finds the request with the changed rights.
    await start('member')
    expect(notifyForNewDelegationApproval()).toEqual(['Tom Okafor'])
    const owners = AccountOwnersCtrl(false)
    await owners.acceptOwnersAccount(owners.accountOwners.value[0]!, true)
    await loadSettings()
    expect([notifyForNewDelegationApproval(), owners.accountOwners.value[0]!.permissions]).toEqual([
      [],
      { ...grant, activated: 1 },
    ])

    await start('listview')
    const again = DelegatesCtrl()
    // The approval has moved Maya from the pending to the active delegates, next to Priya.
    expect(names(again.activatedDelegates.value)).toBe('Maya Priya')
    void again.removeDelegate(again.activatedDelegates.value[0]!)
    // Button 1 confirms; button 0 would cancel.
    expect(await answer(1)).toContain(
      'By removing Maya Lindgren (maya.lindgren@northlight.example) as a delegate, they',
    )
    await vi.waitFor(() => expect(names(again.activatedDelegates.value)).toBe('Priya'))
    // The link must be gone from the delegate's side too, not only from the owner's list.
    await start('member')
    expect(getAccountOwners()).toEqual({})
  })

  test('invites a delegate only after the administrator’s approval, where the organisation wants it', async () => {
    await start('owner')
    const form = AddDelegateCtrl(vi.fn())
    fill(form, northlight('sam.doyle'))
    void form.addDelegate()
    // This is message 2 of the answer, where the previous test got 1.
    expect(await answer(0)).toContain('The Admin must approve this request')
    await start('smsonly')
    // The future delegate hears nothing yet. Only after the call to `/sample/approve`, which
    // stands in for the administrator, does the request reach them.
    expect(notifyForNewDelegationApproval()).toEqual([])
    await get('/sample/approve')
    await loadSettings()
    expect(notifyForNewDelegationApproval()).toEqual(['Daniel Roth'])
  })

  test('sees that a delegation has ended in another window when the server refuses to end it', async () => {
    await start('french')
    const VM = DelegatesCtrl()
    const [priya] = VM.pendingDelegates.value
    // Sent directly instead of through the service, so nothing is reloaded and this window still
    // lists the delegate, as if another window had ended the delegation.
    await send('DELETE', '/removeDelegate', undefined, { params: { duid: priya!.duid } })
    void VM.removePendingDelegate(priya!)
    expect(await answer(1)).toContain('Your request to add Priya Nair (priya.nair@northlight.example) as a delegate')
    // The server refuses the second removal, which sets the error. The list is reloaded all the
    // same and becomes empty.
    await vi.waitFor(() => expect(root.errorObj).toMatchObject({ valid: false }))
    await vi.waitFor(() => expect(VM.pendingDelegates.value).toEqual([]))
  })

  test('sees what the server has when an answer got lost', async () => {
    await start('listview')
    // Matches the paths that end in `Delegate`, so inviting and removing lose their answers, while
    // reloading the settings still works.
    loseAnswers(path => /Delegate$/.test(path))
    const VM = DelegatesCtrl()
    const close = vi.fn()
    const form = AddDelegateCtrl(close)
    // The capitals matter: the lost request is recognised by its address in the list, which has
    // small letters. Compared as typed, it would seem not to have arrived.
    fill(form, northlight('Maya.Lindgren'))
    // No popup has to be answered: the message is lost with the answer, and finding the address in
    // the list is enough to close the form.
    await form.addDelegate()
    expect([close.mock.calls.length, names(VM.pendingDelegates.value)]).toEqual([1, 'Maya Mina'])

    const update = UpdatePermissionsCtrl(VM.pendingDelegates.value[0]!, close)
    update.rights.profile = true
    await update.updateDelegate()
    // The second call of `close` comes from the update. It counts as done because the rights in
    // the reloaded list equal those asked for.
    expect([close.mock.calls.length, VM.pendingDelegates.value[0]!.permissions?.profile]).toEqual([2, 1])

    void VM.removePendingDelegate(VM.pendingDelegates.value[0]!)
    await answer(1)
    await vi.waitFor(() => expect(names(VM.pendingDelegates.value)).toBe('Mina'))
    // An answer that got lost is no error for the user when the reloaded list shows that the call
    // has worked.
    expect(root.errorObj).toBeNull()
  })

  test('can grant e-mail campaigns only together with the content', async () => {
    await start('owner')
    const { rights, offered, canSubmit, permissions } = RightsCtrl({ activated: 1, content: 1, eCommunication: 1 })
    expect([offered.value, canSubmit.value]).toEqual([['content', 'profile', 'eCommunication'], true])
    // Takes away the campaigns as well and hides their checkbox. The right to the profile was not
    // given, so nothing is left to submit.
    rights.content = false
    expect([offered.value, canSubmit.value]).toEqual([['content', 'profile'], false])
    rights.content = true
    // The campaigns stay off although "content" is back: unticking it cleared them for good, and
    // they must be ticked again.
    expect(permissions()).toEqual({ activated: true, content: true, eCommunication: false, profile: false })
  })

  test('searches colleagues once the typing pauses', async () => {
    await start('french')
    // Only the timers that the delay needs are replaced; everything else keeps running normally.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    const { onKeyDown } = AddDelegateCtrl(vi.fn())
    // `ma` is too short and gives an empty list without a search. `may` and `maya` fall into the
    // same pause, so only the last one is sent.
    const searches = ['ma', 'may', 'maya'].map(onKeyDown)
    // One millisecond before the delay of 900 ends, nothing may have been sent; the next one
    // triggers the search.
    await vi.advanceTimersByTimeAsync(899)
    expect(requests).not.toContain('GET /getValidDelegates')
    await vi.advanceTimersByTimeAsync(1)
    // The answer is awaited with real timers again, so that nothing on its way depends on the
    // stopped clock.
    vi.useRealTimers()
    expect((await searches[2])!.map(({ email }) => email)).toEqual([northlight('maya.lindgren')])
    expect(requests.filter(request => request === 'GET /getValidDelegates')).toHaveLength(1)
  })
})

describe('a delegate', () => {
  test('confirms before rejecting an owner, whose request then never comes up again', async () => {
    await start('delegate')
    const VM = AccountOwnersCtrl(false)
    expect(names(VM.accountOwners.value)).toBe('Camille Daniel Tom')
    const [camille] = VM.accountOwners.value
    // Goes through the question twice: button 0 cancels and leaves all three owners, button 1
    // rejects Camille and leaves two.
    for (const [button, left] of [
      [0, 'Camille Daniel Tom'],
      [1, 'Daniel Tom'],
    ] as const) {
      const rejecting = VM.removeOwner(camille!)
      expect(await answer(button)).toContain('Confirm Rejection')
      await rejecting
      expect(names(VM.accountOwners.value)).toBe(left)
    }
    await loadSettings()
    expect(notifyForNewDelegationApproval()).toEqual([])
  })

  test('is back in their own account after ending the delegation of the owner they act for', async () => {
    await start('delegate')
    // From here on, the delegate acts for Daniel, whose delegation is then ended.
    loadAccountOwnersSettings('u-owner')
    await loadSettings()
    const VM = AccountOwnersCtrl(false)
    expect(VM.actsForOwner.value).toBe(true)
    // The shown list is sorted by name, so index 1 is Daniel, the owner in use.
    const removing = VM.removeOwner(VM.accountOwners.value[1]!)
    expect(await answer(1)).toContain('By removing Daniel Roth (daniel.roth@northlight.example) as a publisher')
    await removing
    // `null` stands for the user's own account. The mock records the change without making it.
    expect(loadOwnersAccount).toHaveBeenCalledWith(null)
    // Read straight from the settings, the owners are not sorted, unlike in the controller's list.
    expect(names(Object.values(getAccountOwners()))).toBe('Tom Camille')
  })

  test('who acts for an owner sees what became of a lost answer to another one', async () => {
    await start('delegate')
    loadAccountOwnersSettings('u-owner')
    await loadSettings()
    // Only the answer to an owner's request gets lost; the settings can still be loaded to find
    // out what happened.
    loseAnswers(path => path === '/acceptOwnersAccount')
    const VM = AccountOwnersCtrl(false)
    const [camille] = VM.accountOwners.value
    await VM.acceptOwnersAccount(camille!, true)
    // The approval is found in the user's own settings, yet the account in use stays that of the
    // other owner. Loading the wrong one of the two would break one of these values.
    expect([VM.accountOwners.value[0]!.permissions?.activated, user.settings.uuid]).toEqual([1, 'u-owner'])

    // Rejecting asks first, unlike accepting, so a popup must be answered. It counts as done once
    // the link is gone.
    const rejecting = VM.acceptOwnersAccount(camille!, false)
    await answer(1)
    await rejecting
    expect(names(VM.accountOwners.value)).toBe('Daniel Tom')
    expect(root.errorObj).toBeNull()
  })

  test('who is an administrator has a page of their own, where temporary access can be ended', async () => {
    await start('listview')
    const ordinary = AccountOwnersCtrl(false)
    // On the ordinary page, this person has no owners to show; theirs appear on the
    // administrator's page, which the argument `true` selects.
    expect([ordinary.onAdminDelegationPage, ordinary.showsOwners.value]).toEqual([false, false])

    const VM = AccountOwnersCtrl(true)
    expect(names(VM.accountOwners.value)).toBe('Camille Daniel')
    const removing = VM.removeOwner(VM.accountOwners.value[1]!)
    expect(await answer(1)).toContain('Removing Temp Advisor')
    await removing
    // Temporary access is ended by a call of its own, which names no delegation; `removeAdvisor`
    // would send an `auid`.
    expect(requests).toContain('DELETE /removeTempAdvisor')
    expect(names(VM.accountOwners.value)).toBe('Camille')
  })

  test('manages the connected profiles of an owner, if there are any', async () => {
    // Builds one entry under its own id. Without `valid`, the field is `undefined`, which differs
    // from an account marked `false`.
    const account = (id: string, valid?: boolean) => ({ [id]: { id, handle: id, valid } })
    const networks = {
      LinkedIn: { valid: true, handle: 'Dan', accounts: { ...account('beta'), ...account('Alpha') } },
      Twitter: { valid: true, handle: '@dan', accounts: { ...account('old', false), ...account('news', true) } },
      Facebook: { valid: true, handle: 'Dan', accounts: account('page') },
      IG: { valid: true },
    }
    const shown = reviewSections(networks).map(({ code, rows }) =>
      [code, ...rows.map(({ handle }) => handle)].join(' '),
    )
    // Accounts are sorted, so `Alpha` comes before `beta`, which was put in first. `old` is left
    // out for `valid: false`, while accounts without the field stay. Facebook shows its page but
    // not the profile itself, and `IG` has no section.
    expect(shown).toEqual(['LI Dan Alpha beta', 'TW @dan news', 'FB page'])

    await start('delegate')
    const VM = AccountOwnersCtrl(false)
    // The owner is copied with `IG` as the only network. That leaves no section to show, so a
    // popup says so and no modal opens.
    void VM.profileDelegationModal({ ...VM.accountOwners.value[1]!, socialNetworks: { IG: { valid: true } } })
    expect(await answer(0)).toContain('No valid social network connected')
    expect(modals).toHaveLength(0)
  })
})
