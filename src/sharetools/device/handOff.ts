import { device } from '@/platform/device'
import { loadMailProtocol } from '@/platform/windows'
import { root } from '@/session/root'
import { user } from '@/session/UserData'

interface Content {
  text: string
  subject?: string
  picture?: string
}

export const hasShareSheet = () => !!device.shareSheet || 'share' in navigator

/** The phone's own sheet, on which the person chooses the app that takes the text. */
export function openShareSheet({ picture, subject, text }: Content) {
  if (device.shareSheet) return device.shareSheet.open({ text, subject, picture })
  // Closing the sheet without a choice is no failure.
  void navigator.share({ text, title: subject }).catch(() => {})
}

/**
 * Opens a mail for the person to send: in the organisation's own program, on the phone's sheet, or as usual. The sheet
 * takes no recipient.
 */
export function openMail({
  body,
  picture,
  subject = '',
  to = '',
}: Omit<Content, 'text'> & { body: string; to?: string }) {
  const bases = user.settings.entTools?.mailProtocols
  const base = root.isMobile ? bases?.device : bases?.web
  if (!base && !to && root.isMobile && hasShareSheet()) return openShareSheet({ text: body, subject, picture })
  const recipient = encodeURIComponent(to)
  const start = base ? `${base}?${to && `to=${recipient}&`}` : `mailto:${recipient}?`
  loadMailProtocol(`${start}subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`)
}
