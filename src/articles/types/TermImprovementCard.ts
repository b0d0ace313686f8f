/**
 * Wording, button and proposed `terms` that `CardHost` pairs with its actions.
 */
export interface TermImprovementCard {
  title: string
  body: string
  buttonLabel: string
  buttonUrl?: string
  terms: string[]
}
