import { expect, test, vi } from 'vitest'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { LanguageKey } from '../../i18n/texts'
import { files } from '../../native/files/files'
import * as picker from '../../native/media/pickSound'
import { chooseSound } from './chooseSound'

/** Content addresses as returned by Android's file picker. */
test.each([
  ['media.documents/document/audio%3A1000012345', 'audio:1000012345', 'audio/mpeg', 'audio file.mp3', 'mp3'],
  ['downloads.documents/document/msf%3A62', 'msf:62', 'audio/x-wav', 'audio file.wav', 'wav'],
  ['externalstorage.documents/document/primary%3ASea.m4a', 'primary:Sea.m4a', 'audio/mp4', 'Sea.m4a', 'm4a'],
])('an Android lends %s', async (end, name, type, shown, kind) => {
  KeyedI18n.setLang(LanguageKey.enUS)
  const uri = `content://com.android.providers.${end}`
  await files.write(uri, 'sound')
  vi.spyOn(picker, 'pickSound').mockResolvedValue({ uri, name, size: 5, type })
  const sound = await chooseSound()
  expect(sound).toMatchObject({ name: shown, size: 5 })
  expect(sound!.uri).toMatch(new RegExp(`^file://.*\\.${kind}$`))
  expect(await files.readText(sound!.uri)).toBe('sound')
})
