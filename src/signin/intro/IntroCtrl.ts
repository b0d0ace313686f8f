import { computed, inject, ref, type InjectionKey, type Reactive } from 'vue'
import { followsInterests, professionalLanguage } from '@/interests/Terms'
import { get } from '@/session/http'
import { allTexts, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { logUser } from '@/session/usageLog'
import { allowSocialShare, isEnterpriseCompliance, user } from '@/session/UserData'
import { enterpriseForm, forgetLogins, loadEnterpriseLogin } from '../joining/enterpriseForm'
import { SignInChoicesCtrl } from './signIn/SignInChoicesCtrl'
import { tellWhatHappened } from './startWarnings'
import { forgetEntries, useKeptEntries } from './introForm'
import { FirstShareCtrl } from './firstShare/FirstShareCtrl'
import { InterestsCtrl } from './interests/InterestsCtrl'
import { slideBeforeStart, useSlideHistory } from './slideHistory'
import { nextStep, resumeAfter, type Arrival, type Newcomer, type Step } from './stepOrder'
import { ComplianceCtrl } from './steps/ComplianceCtrl'
import { NetworksCtrl } from './steps/NetworksCtrl'
import { missingDetails, ProfileCtrl } from './steps/ProfileCtrl'
import { WelcomeCtrl } from './steps/WelcomeCtrl'

const analyseSocialProfiles = () => get('/analyseProfiles')

/** The door for visitors, and the first steps of somebody new. */
export function IntroCtrl() {
  const step = ref<Step | 'signIn'>()
  const failed = ref(false)
  const entries = useKeptEntries()

  const choices = SignInChoicesCtrl(() => (step.value = 'connect'))
  const networks = NetworksCtrl()
  const profile = ProfileCtrl(entries, () => goOn())
  const engine = ComplianceCtrl(() => goOn())
  const welcome = WelcomeCtrl()
  const firstShare = FirstShareCtrl(
    () => goOn(),
    () => goOnAfter('congratulations'),
  )
  const interests = InterestsCtrl(entries, firstShare.terms)

  const arrivals: Partial<Record<Step, () => Promise<Arrival>>> = {
    login: async () => {
      if (await networks.canSignIn()) return 'pass'
      step.value = 'networks'
      return 'stay'
    },
    profile: profile.arrive,
    compliance: engine.arrive,
    welcome: welcome.arrive,
    articles: firstShare.arrive,
    firstShare: firstShare.arriveAtShare,
    congratulations: firstShare.arriveAtShare,
    analysis: async () => ((await analyseSocialProfiles()) === undefined ? 'stay' : 'pass'),
    interests: () => interests.showTerms(),
    weights: interests.adjustInterests,
    done: async () => {
      if (await interests.interestsComplete()) await introSlidesComplete()
      return 'stay'
    },
  }

  const leaveSlides = useSlideHistory(
    computed({
      get: () => (step.value === 'signIn' && enterpriseForm.shown ? 'accessCode' : step.value),
      set(slide) {
        const joins = slide === 'accessCode'
        loadEnterpriseLogin(joins)
        step.value = joins ? 'signIn' : slide
      },
    }),
  )

  function newcomer(): Newcomer {
    const { entTools, socialNetworks, profile } = user.settings
    return {
      member: !!entTools,
      shares: allowSocialShare(),
      connected: loginNetworks.some(type => socialNetworks?.[type]?.valid),
      lacksDetails: Object.values(missingDetails(profile)).some(Boolean),
      complies: isEnterpriseCompliance(),
      followsInterests: followsInterests(),
      sharesFirst: !entTools || (!!entTools.allowExtendedOnboarding && professionalLanguage() !== 'en'),
    }
  }

  /** Goes on to the next step with something to do. What can't be reached now leaves the person where they are. */
  async function walk(after?: Step): Promise<void> {
    const next = nextStep(newcomer(), after)
    const arrival = (await arrivals[next]?.()) ?? 'show'
    if (arrival === 'show') step.value = next
    if (arrival === 'pass') await walk(next)
  }

  const goOnAfter = (here: Step) => whileLoading(() => walk(here), langDoc.controller.analyzeInterest)
  const goOn = () => goOnAfter(step.value as Step)

  /** The start then finds the person's first screen. */
  async function introSlidesComplete() {
    forgetEntries()
    window.parent.postMessage(JSON.stringify({ intro: 'complete' }), '*')
    await leaveSlides()
    await goInstead('signin', { onBoardingComplete: true })
  }

  function start() {
    // The browser's history may still lead here.
    if (root.userSignedIn && !user.settings.intro) return goInstead('signin')
    tellWhatHappened()
    if (user.settings.intro) return begin()
    logUser('typeLogin')
    const former = slideBeforeStart()
    if ((!former || former === 'connect') && choices.organisation.rejoin()) return
    step.value = 'signIn'
    if (root.login.EntLogin && former === 'accessCode') loadEnterpriseLogin(true)
    return choices.start()
  }

  /** For a visitor who has joined an organisation, and now wants to sign in otherwise. */
  function backToDoor() {
    forgetLogins()
    step.value = 'signIn'
  }

  /** Finds out where somebody new is on their way. */
  async function begin() {
    failed.value = false
    root.enterprise = !!user.settings.entTools
    for (const type of loginNetworks) root.login[type] = !!user.settings.socialNetworks?.[type]?.login
    await whileLoading(async () => {
      await allTexts()
      await walk(resumeAfter(newcomer(), slideBeforeStart()))
    }).catch(() => {})
    failed.value = !step.value
  }

  return {
    step,
    failed,
    entries,
    choices,
    networks,
    profile,
    engine,
    welcome,
    firstShare,
    interests,
    goOn,
    start,
    begin,
    backToDoor,
  }
}

export type Intro = Reactive<ReturnType<typeof IntroCtrl>>
export const introKey: InjectionKey<Intro> = Symbol('intro')

/** What the screen knows, for its slides. */
export const useIntro = () => inject(introKey)!
