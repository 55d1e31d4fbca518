import { t } from '../../../i18n/KeyedI18n'
import type { SoundFile } from '../../../native/media/videoSound'

/** 0 free, 1 high fidelity. */
export type Quality = 0 | 1

const MEGABYTE = 1024 * 1024

/** `recordingEnds` is in seconds: recordings stop while their length is still accepted. */
export const QUALITIES: Record<Quality, { recordingEnds: number; mostBytes: number }> = {
  0: { recordingEnds: 119, mostBytes: 20 * MEGABYTE },
  1: { recordingEnds: 600, mostBytes: 96 * MEGABYTE },
}

const KINDS = ['mp3', 'wav', 'm4a']

/** Returns the extension of the name, or of the address if there is no name. */
function kindOf({ name, uri }: SoundFile): string {
  const words = name || uri.split('?')[0]!
  return words.includes('.') ? words.slice(words.lastIndexOf('.') + 1).toLowerCase() : ''
}

/** Returns why a file can't be used, as a message for the user. */
export function soundFault(sound: SoundFile, quality: Quality): string | undefined {
  if (!KINDS.includes(kindOf(sound))) return t('voiceCreate.toast.only_supports_mp3_wav_m4a')
  if (sound.size > QUALITIES[quality].mostBytes)
    return t(`voiceCreate.toast.file_size_cannot_exceed_${quality === 1 ? '96mb' : '20mb'}`)
}

/** Returns why a sample of this length isn't accepted, as a source text. */
export function lengthFault(seconds: number, quality: Quality): string | undefined {
  if (quality === 0)
    return seconds > 10 && seconds < 120 ? undefined : '免费版支持大于10秒、小于2分钟的样音，请更换音频'
  if (seconds <= 10) return '请上传大于10秒的样音'
  if (seconds > 600) return '样音时长需要大于10秒且不超过10分钟'
}
