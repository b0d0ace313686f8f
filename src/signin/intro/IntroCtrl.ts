import { inject, ref, type InjectionKey, type Reactive } from 'vue'
import { analyseSocialProfiles, getComplianceVendor, isComplianceForced, logUser } from '@/session/AppSettings'
import { allTexts, langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { allowSocialShare, isEnterpriseCompliance, user } from '@/session/UserData'
import { whileLoading } from '@/ui/Utils'
import { SignInChoicesCtrl } from './door/SignInChoicesCtrl'
import { tellWhatHappened } from './door/notices'
import { keptEntries } from './entries'
import { InterestsCtrl } from './interests/InterestsCtrl'
import { followsInterests } from './interests/proposals'
import { nextStep, type Arrival, type Newcomer, type Step } from './road'
import { ComplianceCtrl } from './steps/ComplianceCtrl'
import { loginNetworks, NetworksCtrl } from './steps/NetworksCtrl'
import { missingDetails, ProfileCtrl } from './steps/ProfileCtrl'
import { WelcomeCtrl } from './steps/WelcomeCtrl'

/** The door for visitors, and the first steps of somebody new. */
export function IntroCtrl() {
  const step = ref<Step | 'signIn'>()
  const failed = ref(false)
  const entries = keptEntries()
  /** Whether the organisation wants its compliance engine connected, and with which address. */
  const compliance = ref({ isforced: false, email: '' })

  const choices = SignInChoicesCtrl(() => (step.value = 'connect'))
  const networks = NetworksCtrl()
  const profile = ProfileCtrl(entries, goOn)
  const engine = ComplianceCtrl(goOn)
  const welcome = WelcomeCtrl()
  const interests = InterestsCtrl(entries)

  const arrivals: Partial<Record<Step, () => Promise<Arrival>>> = {
    login: async () => {
      if (await networks.canSignIn()) return 'pass'
      step.value = 'networks'
      return 'stay'
    },
    profile: profile.arrive,
    compliance: engine.arrive,
    welcome: welcome.arrive,
    analysis: async () => ((await analyseSocialProfiles()) === undefined ? 'stay' : 'pass'),
    interests: interests.showTerms,
    weights: interests.adjustInterests,
    done: interests.interestsComplete,
  }

  function newcomer(): Newcomer {
    const { entTools, socialNetworks, profile } = user.settings
    return {
      member: !!entTools,
      shares: allowSocialShare(),
      connected: loginNetworks.some(type => socialNetworks?.[type]?.valid),
      lacksDetails: Object.values(missingDetails(profile)).some(Boolean),
      mustComply: isEnterpriseCompliance() && compliance.value.isforced,
      followsInterests: followsInterests(),
    }
  }

  /** Goes on to the next step with something to do. What can't be reached now leaves the person where they are. */
  async function walk(after?: Step): Promise<void> {
    const next = nextStep(newcomer(), after)
    const arrival = (await arrivals[next]?.()) ?? 'show'
    if (arrival === 'show') step.value = next
    if (arrival === 'pass') await walk(next)
  }

  function goOn() {
    const here = step.value as Step
    return whileLoading(() => walk(here), langDoc.controller.analyzeInterest)
  }

  function start() {
    tellWhatHappened()
    if (user.settings.intro) return begin()
    step.value = 'signIn'
    logUser('typeLogin')
    return choices.start()
  }

  /** Finds out where somebody new is on their way. */
  async function begin() {
    failed.value = false
    root.enterprise = !!user.settings.entTools
    await whileLoading(async () => {
      const texts = allTexts().then(
        () => true,
        () => false,
      )
      const [answer] = await Promise.all([isComplianceForced(), getComplianceVendor()])
      if (!answer || !(await texts)) return
      compliance.value = answer
      for (const type of loginNetworks) root.login[type] = !!user.settings.socialNetworks?.[type]?.login
      await walk()
    })
    failed.value = !step.value
  }

  return {
    step,
    failed,
    entries,
    compliance,
    choices,
    networks,
    profile,
    engine,
    welcome,
    interests,
    goOn,
    start,
    begin,
  }
}

export type Intro = Reactive<ReturnType<typeof IntroCtrl>>
export const introKey: InjectionKey<Intro> = Symbol('intro')

/** What the screen knows, for its slides. */
export const useIntro = () => inject(introKey)!
