import { t } from '../../../i18n/KeyedI18n'
import type { SoundFile } from '../../../native/media/videoSound'

/** 0 free, 1 high fidelity. */
export type Quality = 0 | 1

const MEGABYTE = 1024 * 1024

/** Lengths in seconds; a recording ends by itself where its length is still good. */
export const QUALITIES: Record<Quality, { recordingEnds: number; mostBytes: number }> = {
  0: { recordingEnds: 119, mostBytes: 20 * MEGABYTE },
  1: { recordingEnds: 600, mostBytes: 96 * MEGABYTE },
}

const KINDS = ['mp3', 'wav', 'm4a']

/** Of the name; a sound without one is called by its address. */
function kindOf({ name, uri }: SoundFile): string {
  const words = name || uri.split('?')[0]!
  return words.includes('.') ? words.slice(words.lastIndexOf('.') + 1).toLowerCase() : ''
}

/** Why a file can't be taken, in words for people. */
export function soundFault(sound: SoundFile, quality: Quality): string | undefined {
  if (!KINDS.includes(kindOf(sound))) return t('voiceCreate.toast.only_supports_mp3_wav_m4a')
  if (sound.size > QUALITIES[quality].mostBytes)
    return t(`voiceCreate.toast.file_size_cannot_exceed_${quality === 1 ? '96mb' : '20mb'}`)
}

/** Why nothing can be learnt from so short or long a sample; a source text. */
export function lengthFault(seconds: number, quality: Quality): string | undefined {
  if (quality === 0)
    return seconds > 10 && seconds < 120 ? undefined : '免费版支持大于10秒、小于2分钟的样音，请更换音频'
  if (seconds <= 10) return '请上传大于10秒的样音'
  if (seconds > 600) return '样音时长需要大于10秒且不超过10分钟'
}
