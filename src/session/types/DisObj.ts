import type { BrandConfig } from './BrandConfig'

export type InterfaceLanguage = 'en' | 'fr'

export type LoginChoice = 'LinkedIn' | 'Facebook' | 'Twitter' | 'EntLogin' | 'SSO' | 'Apple'

export interface LoginOptions {
  rootAllowLogins?: Partial<Record<LoginChoice, boolean>>
  /** Markup. */
  loginDisclaimer?: string
  androidStoreLink?: string
  iosStoreLink?: string
}

/** A tree shaped like part of a text table. */
export type TextOverrides = { [key: string]: string | string[] | TextOverrides }

/** Display options, sign-in options and text overrides. */
export interface DisObj extends LoginOptions, Partial<Record<LoginChoice, boolean>> {
  lang?: InterfaceLanguage
  termsLang?: string
  langOverrides?: Partial<Record<'EN' | 'FR', TextOverrides>>
  /** true: the card layout "Original", false: "Modern". */
  origCard?: boolean
  brandObj?: BrandConfig
  contactEmail?: string
  consContactEmail?: string
  contactLink?: string
  /** Markup. */
  helpText?: string
  videoTutorial?: string
  showTermsPolicy?: { terms?: boolean; privacy?: boolean }
  /** Days back that the feed searches a stream. */
  allStrRange?: number
  /** The user has confirmed that links open in another window. */
  lW?: boolean
  publicSSO?: boolean
  forceSocialLogin?: boolean
}
