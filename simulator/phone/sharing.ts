import type { SharePayload } from '../../src/native/sharing/systemShare'
import { address } from './address'
import { askUser } from './askUser'

/** `?without=wechat,qq`: apps that aren't installed. */
const missing = address.get('without')?.split(',') ?? []

export const isInstalled = (app: string) => !missing.includes(app)

/** Opens another app's share sheet. Resolves with false if the user cancels, rejects if sharing fails. */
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
        // The user returns by the home screen: the promise never settles.
        { text: 'Say nothing' },
        { text: 'Cancel', style: 'cancel', onPress: () => resolve(false) },
      ],
    }),
  )
}
