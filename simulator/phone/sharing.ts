import type { SharePayload } from '../../src/native/sharing/systemShare'
import { address } from './address'
import { askUser } from './askUser'

/** Apps that this phone lacks: `?without=wechat,qq`. */
const missing = address.get('without')?.split(',') ?? []

export const isInstalled = (app: string) => !missing.includes(app)

/** The other app's sheet, where people share, think better of it, or see it fail. */
export async function shareWith(
  name: string,
  { title, desc, shareUrl, photoUri, videoUri }: SharePayload,
): Promise<boolean> {
  if (typeof document === 'undefined') return true
  const what = videoUri ? 'A film' : photoUri ? 'A picture' : shareUrl
  return new Promise((resolve, reject) =>
    askUser({
      title: `Share with ${name}`,
      message: [title, desc, what].filter(Boolean).join('\n'),
      answers: [
        { text: 'Share', onPress: () => resolve(true) },
        { text: 'Fail', style: 'destructive', onPress: () => reject(new Error(`${name} failed`)) },
        // Who comes back by the home screen: the app never hears of it.
        { text: 'Say nothing' },
        { text: 'Cancel', style: 'cancel', onPress: () => resolve(false) },
      ],
    }),
  )
}
