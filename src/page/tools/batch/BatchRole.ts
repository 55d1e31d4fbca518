import { isRecord } from '../../../core/isRecord'
import type { Answers } from '../../../services/roles/form/answers'
import { answersFault, type BatchSetup } from './batchAnswers'

/** Where a picture is: an address on the web, or a path on the phone. */
type PictureSource = string

export interface BatchOutfit {
  clothingName?: string
  applicableScene?: string
  fullBodyImage?: PictureSource
  /** What is drawn when there is no picture. */
  clothingDesc?: string
  dialogueImage?: PictureSource
  /** Where the role stands on it, in parts of the picture. */
  dialogueLocation?: unknown
  portraitComposition?: number
  dialogueExpression?: string
}

/** One role of the list. Somebody wrote it by hand: `roleFault` tells whether it is one. */
export interface BatchRole {
  /** What the batch calls it, and the name of its cloned voice. Its own name stands among the answers. */
  name?: string
  referenceImage: PictureSource
  voiceSampleUrl?: string | null
  portraitImage?: PictureSource
  avatarImage?: PictureSource
  portraitImagePrompt?: string
  headImagePrompt?: string
  /** The first one is its main outfit. */
  clothings: BatchOutfit[]
  /** By the form's keys. */
  answers?: Answers
}

const WEB_ADDRESS = /^https?:\/\/[^/?#\s]+([/?#]\S*)?$/i

/** The first thing that is wrong with an entry, before anything is asked or paid for it. */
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
