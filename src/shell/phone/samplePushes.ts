/*
 * Builds example push messages in the shape that the chosen platform delivers. Each entry holds
 * its label and content, and its message method makes the PushMessage only when called, so the
 * caller decides on the platform and the foreground state.
 */
import { toValue } from 'vue'
import type { DeviceBridge, PushMessage } from '@/platform/device'
import { scheduled } from '@/shares/lists'

const page = (name: string) => `${window.location.origin}/read/${name}`

type Data = Partial<PushMessage['additionalData']>

interface Sample {
  label: string
  message(platform: DeviceBridge['platform'], foreground: boolean): PushMessage
}

/** The two systems name the parts of a message differently. */
const sample = (label: string, title: string, text: string, about: Data | (() => Data)): Sample => ({
  label,
  // On iOS the title goes into message and the text into additionalData.body.
  message(platform, foreground) {
    // toValue calls about when it is a function, so the share's sURL is read anew for each message
    // and is undefined while nothing is scheduled.
    const data = { ...toValue(about), foreground }
    return platform === 'ios'
      ? { message: title, additionalData: { ...data, body: text } }
      : { title, message: text, additionalData: data }
  },
})

/** One push message for each thing that it can open. */
export const samplePushes: Sample[] = [
  sample('An article', 'New for you', 'Five questions to ask before your first advisory meeting', {
    link: page('harborpost.example/five-questions-to-ask-before-your-first-advisory-meeting'),
    linkType: 'art',
  }),
  sample('The first card, once you have left the app', 'Read this first', 'Your colleagues are talking about it', {
    link: page('fieldnotes.example/couples-who-talk-about-money-on-sundays'),
    linkType: 'fc',
  }),
  sample('One of your shares', 'Your post is due', 'It goes out in an hour', () => ({
    sURL: scheduled.value[0]?.sURL,
  })),
  sample('A text message', 'Omar Haddad', 'See you on Tuesday!', { contact: '+15550103320' }),
  sample('Just a message', 'Good morning', 'There are eight new articles', {}),
]
