/** The usage-analytics agent that a deployment's page may load. */
export interface AnalyticsAgent {
  isReady?(): boolean
  track(event: string, data: Record<string, unknown>): void
  initialize(who: { visitor: Record<string, unknown>; account: Record<string, unknown> }): void
}

export const analyticsAgent = () => (window as { pendo?: AnalyticsAgent }).pendo

const READY_CHECK = 500

/** Sends one event as soon as the agent is ready. */
export function pendoTrack(event: string, data: Record<string, unknown> = {}) {
  const agent = analyticsAgent()
  if (!agent) return
  if (agent.isReady?.()) agent.track(event, data)
  else setTimeout(() => pendoTrack(event, data), READY_CHECK)
}
