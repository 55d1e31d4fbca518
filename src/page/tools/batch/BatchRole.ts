import { isRecord } from '../../../core/isRecord'
import type { Answers } from '../../../services/roles/form/answers'
import { answersFault, type BatchSetup } from './batchAnswers'

/** A web address or a path on the phone. */
type PictureSource = string

export interface BatchOutfit {
  clothingName?: string
  applicableScene?: string
  fullBodyImage?: PictureSource
  /** Prompt for a generated picture; used without `fullBodyImage`. */
  clothingDesc?: string
  dialogueImage?: PictureSource
  /** Crop of `dialogueImage`, as fractions of its width and height. */
  dialogueLocation?: unknown
  portraitComposition?: number
  dialogueExpression?: string
}

/** A role of the batch file. The file is written by hand: check entries with `roleFault`. */
export interface BatchRole {
  /** Label in the log, and name of the cloned voice. The role's own name is one of the answers. */
  name?: string
  referenceImage: PictureSource
  voiceSampleUrl?: string | null
  portraitImage?: PictureSource
  avatarImage?: PictureSource
  portraitImagePrompt?: string
  headImagePrompt?: string
  /** The first is the main outfit. */
  clothings: BatchOutfit[]
  /** Answers to the role form, by field key. */
  answers?: Answers
}

const WEB_ADDRESS = /^https?:\/\/[^/?#\s]+([/?#]\S*)?$/i

/** Returns the first error in an entry. Sends no request, so a faulty entry costs nothing. */
export function roleFault(role: unknown, setup: BatchSetup): string | undefined {
  if (!isRecord(role)) return '角色配置必须是对象'
  const { name, referenceImage, portraitImage, avatarImage, clothings, voiceSampleUrl: sample } = role
  if (!referenceImage) return '未配置参考图 referenceImage'
  if (!portraitImage !== !avatarImage)
    return 'portraitImage 与 avatarImage 必须同时配置，缺任一张会导致详情图上传链路不完整'
  if (!Array.isArray(clothings) || !clothings.length) return '该角色未配置任何服饰（clothings 至少一套）'
  const bare = clothings.findIndex(outfit => !outfit?.fullBodyImage && !outfit?.clothingDesc)
  if (bare >= 0) return `第 ${bare + 1} 套服饰缺少 fullBodyImage 或 clothingDesc，无法生成全身立绘`
  const address = sample ?? ''
  if (typeof address !== 'string' || (address.trim() && !WEB_ADDRESS.test(address.trim())))
    return 'voiceSampleUrl 必须是音频或视频的 HTTP(S) 地址'
  if (address.trim() && !(typeof name === 'string' && name.trim()))
    return '配置 voiceSampleUrl 时必须填写音色名称 name'
  return answersFault(setup, isRecord(role.answers) ? role.answers : {}, address.trim() !== '')
}
