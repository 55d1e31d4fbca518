import { t } from '../../i18n/KeyedI18n'
import { fileAddress } from '../../native/files/fileAddress'
import { files } from '../../native/files/files'
import { pickSound } from '../../native/media/pickSound'
import type { SoundFile } from '../../native/media/videoSound'

/** File extensions by MIME type, for the formats that a voice can be made from. */
const KINDS: [RegExp, string][] = [
  [/mpeg|mp3/, 'mp3'],
  [/wav/, 'wav'],
  [/mp4|m4a/, 'm4a'],
]

const folder = `${files.caches}/picked-sounds`

/**
 * Lets the user choose a sound file; undefined if the user cancelled. Android returns a content address that often
 * lacks name and type, and that only the app can read, so the file is copied.
 */
export async function chooseSound(): Promise<SoundFile | undefined> {
  const lent = await pickSound()
  if (!lent?.uri.startsWith('content:')) return lent
  const [name, ending] = lent.name.match(/[^/:]+\.(\w+)$/) ?? []
  const kind = ending ?? KINDS.find(([words]) => words.test(lent.type))?.[1]
  const copy = `${folder}/${Date.now()}.${kind}`
  await files.copy(lent.uri, copy)
  return { ...lent, uri: fileAddress(copy), name: name ?? `${t('voiceCreate.text.audio_file')}.${kind}` }
}

/** Deletes the copies that `chooseSound` has made. */
export const forgetSounds = () => files.remove(folder)
