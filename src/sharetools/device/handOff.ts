import { encode } from '@/platform/address'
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

/** The sheet on which the user chooses an app for the text. */
export function openShareSheet({ picture, subject, text }: Content) {
  if (device.shareSheet) return device.shareSheet.open({ text, subject, picture })
  // It rejects when the user closes the sheet.
  void navigator.share({ text, title: subject }).catch(() => {})
}

/**
 * Opens an e-mail for the user to send: in the organisation's mail app, on the phone's share sheet, which takes no
 * recipient, or in the usual mail app.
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
  const recipient = encode(to)
  const start = base ? `${base}?${to && `to=${recipient}&`}` : `mailto:${recipient}?`
  loadMailProtocol(`${start}subject=${encode(subject)}&body=${encode(body)}`)
}
