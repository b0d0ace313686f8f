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

/** Opens a mail for the person to send: in the organisation's own program, on the phone's sheet, or as usual. */
export function openMail({ body, picture, subject = '' }: Omit<Content, 'text'> & { body: string }) {
  const bases = user.settings.entTools?.mailProtocols
  const base = root.isMobile ? bases?.device : bases?.web
  if (!base && root.isMobile && hasShareSheet()) return openShareSheet({ text: body, subject, picture })
  loadMailProtocol(`${base ?? 'mailto:'}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`)
}
