/*
 * Moves the user through the screen by way of one value, `step`. `start` sends visitors to the
 * sign-in choices and users with unfinished first steps to `resume`, which works out where to go
 * on. From then on `openNextStep` asks `nextStep` for the next step that applies, runs its entry
 * in `prepare`, and shows it, passes over it or stays. The controllers of the steps share `form`
 * and get callbacks, so they can move on without knowing the order.
 */
import { computed, inject, ref, type InjectionKey, type Reactive } from 'vue'
import { hasInterestStream, professionalLanguage } from '@/interests/Terms'
import { get } from '@/session/http'
import { allTexts, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { logUser } from '@/session/usageLog'
import { allowSocialShare, isEnterpriseCompliance, user } from '@/session/UserData'
import { enterpriseForm, joinProof, loadEnterpriseLogin } from '../joining/enterpriseForm'
import { FirstShareCtrl } from './firstShare/FirstShareCtrl'
import { InterestsCtrl } from './interests/InterestsCtrl'
import { useIntroForm } from './introForm'
import { SignInChoicesCtrl } from './signIn/SignInChoicesCtrl'
import { slideBeforeStart, useSlideHistory } from './slideHistory'
import { showStartWarnings } from './startWarnings'
import { nextStep, stepBefore, type Newcomer, type Step, type StepAction } from './stepOrder'
import { ComplianceCtrl } from './steps/ComplianceCtrl'
import { NetworksCtrl } from './steps/NetworksCtrl'
import { missingDetails, ProfileCtrl } from './steps/ProfileCtrl'
import { WelcomeCtrl } from './steps/WelcomeCtrl'

const analyseSocialProfiles = () => get('/analyseProfiles')

/** The sign-in screen for visitors, and the first steps of new users. */
export function IntroCtrl() {
  const step = ref<Step | 'signIn'>()
  const failed = ref(false)
  const { form, forgetForm } = useIntroForm()

  const choices = SignInChoicesCtrl(() => (step.value = 'connect'))
  const networks = NetworksCtrl()
  const profile = ProfileCtrl(form, () => goOn())
  const compliance = ComplianceCtrl(() => goOn())
  const welcome = WelcomeCtrl()
  // Declining goes on after `congratulations`, so the slides about a scheduled share are passed
  // over in one go.
  const firstShare = FirstShareCtrl(
    () => goOn(),
    () => goOnAfter('congratulations'),
  )
  const interests = InterestsCtrl(form, firstShare.findTerms)

  // A step without an entry, `connect` or `networks`, is shown at once.
  const prepare: Partial<Record<Step, () => Promise<StepAction>>> = {
    login: async () => {
      if (await networks.canSignIn()) return 'skip'
      // 'stay' leaves `step` alone, so the slide is set here. For a member who may not share,
      // `login` is the first step and `step` would still be empty.
      step.value = 'networks'
      return 'stay'
    },
    profile: profile.prepare,
    compliance: compliance.prepare,
    welcome: welcome.prepare,
    articles: firstShare.prepareArticles,
    firstShare: firstShare.prepareShare,
    congratulations: firstShare.prepareShare,
    // The analysis has no slide: an answer leads straight on, and `undefined` keeps the current
    // slide.
    analysis: async () => ((await analyseSocialProfiles()) === undefined ? 'stay' : 'skip'),
    interests: () => interests.showTerms(),
    weights: interests.adjustInterests,
    done: async () => {
      // If saving fails, the user stays on the current slide and the form is kept.
      if (await interests.interestsComplete()) await introSlidesComplete()
      return 'stay'
    },
  }

  const leaveSlides = useSlideHistory(
    computed({
      // The access code form is a state of the sign-in slide, but gets its own name here and so
      // its own history entry. Going back from it sets 'signIn', which calls
      // `loadEnterpriseLogin(false)`.
      get: () => (step.value === 'signIn' && enterpriseForm.shown ? 'accessCode' : step.value),
      set(slide) {
        const joins = slide === 'accessCode'
        loadEnterpriseLogin(joins)
        step.value = joins ? 'signIn' : slide
      },
    }),
  )

  // Read anew for each decision, because the steps themselves change the answers, for example by
  // connecting a network.
  function newcomer(): Newcomer {
    const { entTools, socialNetworks, profile } = user.settings
    return {
      isMember: !!entTools,
      mayShare: allowSocialShare(),
      isConnected: loginNetworks.some(type => socialNetworks?.[type]?.valid),
      lacksDetails: Object.values(missingDetails(profile)).some(Boolean),
      hasCompliance: isEnterpriseCompliance(),
      hasInterestStream: hasInterestStream(),
      makesFirstShare: !entTools || (!!entTools.allowExtendedOnboarding && professionalLanguage() !== 'en'),
    }
  }

  async function openNextStep(after?: Step): Promise<void> {
    const next = nextStep(newcomer(), after)
    const action = (await prepare[next]?.()) ?? 'show'
    if (action === 'show') step.value = next
    // Goes on from `next`, since a skipped step never reaches `step`. With too few articles,
    // `articles`, `firstShare` and `congratulations` are skipped in turn. The chain ends at `done`
    // at the latest, which returns 'stay'.
    if (action === 'skip') await openNextStep(next)
  }

  const goOnAfter = (current: Step) => whileLoading(() => openNextStep(current), langDoc.controller.analyzeInterest)
  const goOn = () => goOnAfter(step.value as Step)

  async function introSlidesComplete() {
    forgetForm()
    window.parent.postMessage(JSON.stringify({ intro: 'complete' }), '*')
    await leaveSlides()
    await goInstead('signin', { onBoardingComplete: true })
  }

  async function start() {
    // "Back" in the browser can lead here after the first steps.
    if (root.userSignedIn && !user.settings.intro) return goInstead('signin')
    showStartWarnings()
    if (user.settings.intro) return resume()
    logUser('typeLogin')
    // Must be read before `step` is set, because the first slide replaces the remembered one in
    // the history.
    const lastSlide = slideBeforeStart()
    if ((!lastSlide || lastSlide === 'connect') && (await choices.joining.resume())) return
    step.value = 'signIn'
    if (root.login.EntLogin && lastSlide === 'accessCode') loadEnterpriseLogin(true)
    return choices.start()
  }

  /** For a visitor who has joined an organisation, but wants to sign in another way. */
  function backToSignIn() {
    // Otherwise a later start without a remembered slide would join the organisation again.
    joinProof.write(undefined)
    step.value = 'signIn'
  }

  /** Opens the step that was open before a reload, or the first one. */
  async function resume() {
    failed.value = false
    root.enterprise = !!user.settings.entTools
    for (const type of loginNetworks) root.login[type] = !!user.settings.socialNetworks?.[type]?.login
    await whileLoading(async () => {
      await allTexts()
      // After a reload on `profile`, `stepBefore` gives `login`, and the search after it finds
      // `profile` again if details are still lacking.
      await openNextStep(stepBefore(newcomer(), slideBeforeStart()))
    }).catch(() => {})
    // An empty step is the sign of failure, whether an error was thrown or a request made the
    // first step 'stay'.
    failed.value = !step.value
  }

  return {
    step,
    failed,
    form,
    choices,
    networks,
    profile,
    compliance,
    welcome,
    firstShare,
    interests,
    goOn,
    start,
    resume,
    backToSignIn,
  }
}

export type Intro = Reactive<ReturnType<typeof IntroCtrl>>
export const introKey: InjectionKey<Intro> = Symbol('intro')

/** For the slides of the intro screen. */
export const useIntro = () => inject(introKey)!
