import { BaseConfig } from '../../../config/BaseConfig'
import { BuildFlags } from '../../../config/BuildFlags'
import { isRecord } from '../../../core/isRecord'
import { ownToySn } from '../../../services/devices/ownToySn'
import type { CharacterCloth } from '../../../services/outfits/CharacterCloth'
import {
  type DrawingKind,
  type DrawingOrder,
  isGenerated,
  orderDrawing,
  queryOutfits,
} from '../../../services/outfits/drawings'
import type { Answers } from '../../../services/roles/form/answers'
import {
  AppearanceImageType,
  ClothTaskStatus,
  DetailImageStatus,
  VoiceStatus,
} from '../../../services/roles/RoleCreateEnums'
import type { CloneVoice } from '../../../services/voices/Voice'
import type { BatchClient } from './BatchClient'
import type { BatchMedia } from './BatchMedia'
import type { BatchOutfit, BatchRole } from './BatchRole'
import { type BatchSetup, bodyOf, filmsOf, styleWithoutField } from './batchAnswers'

/** Returns the crop with four decimals, as the server requires. Undefined if a number is missing. */
function exactPlace(place: unknown) {
  const { x, y, size } = isRecord(place) ? place : {}
  const { targetW, targetH } = isRecord(size) ? size : {}
  const numbers = [x, y, targetW, targetH]
  if (!numbers.every(Number.isFinite)) return
  const [left, top, width, height] = numbers.map(number => Number((number as number).toFixed(4)))
  return { x: left, y: top, size: { targetW: width, targetH: height } }
}

/** Creates one role with the requests of the role editor, at the same prices. */
export class RoleMaker {
  readonly #client: BatchClient
  readonly #media: BatchMedia
  readonly #setup: BatchSetup

  constructor(client: BatchClient, media: BatchMedia, setup: BatchSetup) {
    this.#client = client
    this.#media = media
    this.#setup = setup
  }

  /** Returns the role's number once the server has accepted it. After a failure the unfinished role stays a draft. */
  async make(role: BatchRole): Promise<string> {
    const answers: Answers = { ...role.answers }
    filmsOf(this.#setup, answers)
    const sample = role.voiceSampleUrl?.trim()
    if (sample) answers.voice = await this.#cloneVoice(role.name!.trim(), sample)
    const characterNo = await this.#begin(role.referenceImage)
    const clothNos: string[] = []
    for (const [index, outfit] of role.clothings.entries())
      clothNos.push(await this.#addOutfit(characterNo, outfit, index))
    await this.#untilDrawn(characterNo, clothNos)

    const style = styleWithoutField(this.#setup, answers)
    if (style) this.#client.log(`表情风格未在 appConfig 中，已用 answers 兜底补齐：${style}`)
    this.#client.log('  保存草稿...')
    await this.#send('/api/character/updateCharacterDraft', characterNo, answers, clothNos)
    await this.#picture(characterNo, clothNos[0]!, role)
    this.#client.log('  提交正式创建 updateCharacter...')
    await this.#send('/api/character/updateCharacter', characterNo, answers, clothNos, {
      appRnVersion: BaseConfig.appVersion,
    })
    return characterNo
  }

  #price = (key: string) => ({ key, diamondValue: this.#setup.prices[key] ?? 0 })

  async #cloneVoice(name: string, sample: string): Promise<string> {
    const client = this.#client
    client.log(`  下载「${name}」的音色样本...`)
    const voicePath = await this.#media.uploadVoice(sample)
    const quality = BuildFlags.ENABLE_VOICE_QUALITY_TIERS
      ? { diamondCount: 0, qualityType: 0 }
      : {
          diamondCount: (await client.query<{ diamondCount?: number }>('/api/badge/cloneVoice/diamondConfig'))
            .data?.diamondCount,
        }
    const { data } = await client.mutate<{ success?: boolean; id?: unknown; failMessage?: string }>(
      '/api/badge/cloneVoice/add',
      { name, description: '', voicePath, ...quality },
    )
    if (data?.success === false || !data?.id) throw new Error(data?.failMessage || '创建音色未返回任务 ID')
    const id = String(data.id)
    client.log(`  已提交音色「${name}」，等待克隆完成（ID ${id}）...`)
    const ready = await client.poll(async () => {
      const { data: voices } = await client.retry('查询克隆音色', () =>
        client.query<CloneVoice[]>('/api/badge/cloneVoice/list'),
      )
      const voice = Array.isArray(voices) ? voices.find(known => String(known.id) === id) : undefined
      const status = Number(voice?.status)
      if (status === VoiceStatus.Failed) throw new Error(voice?.failedReason || '音色克隆失败')
      return (status === VoiceStatus.Success && voice?.ttsValue) || undefined
    }, `等待音色克隆超时（ID ${id}）`)
    client.log(`  音色「${name}」已就绪`)
    return ready
  }

  /** Uploads the reference picture, for which the server creates a draft, and returns the draft's number. */
  async #begin(picture: string): Promise<string> {
    const key = await this.#media.upload(picture, '参考图')
    const details = {
      scene: 'appearance_refer_image',
      appearanceImageType: AppearanceImageType.FullBody,
      toySn: await ownToySn(),
    }
    const { characterNo } = await this.#media.show(key, details, [
      '参考图含敏感信息被拦截',
      '参考图上传状态异常',
    ])
    if (!characterNo) throw new Error('上传成功但未返回 characterNo')
    this.#client.log(`参考图已上传，characterNo=${characterNo}`)
    return characterNo
  }

  async #addOutfit(characterNo: string, outfit: BatchOutfit, index: number): Promise<string> {
    const clothingName = outfit.clothingName || `服饰${index + 1}`
    this.#client.log(`  创建服饰：${clothingName}`)
    const { data } = await this.#client.mutate<{ clothNo?: string }>('/api/character/saveCharacterClothing', {
      characterNo,
      clothingName,
      applicableScene: outfit.applicableScene || '日常',
    })
    const clothNo = data?.clothNo
    if (!clothNo) throw new Error(`服饰「${clothingName}」保存失败，无 clothNo`)
    const order = { characterNo, clothNo, clothingName }
    const { fullBodyImage, clothingDesc = '', dialogueImage, dialogueLocation } = outfit
    await this.#draw('outfit', index, { ...order, ...this.#price('generate_concept_art') }, fullBodyImage, {
      clothingDesc,
      userDefinePicPath: '',
    })
    await this.#draw(
      'dialogue',
      index,
      { ...order, ...this.#price('generate_dialogue_art') },
      dialogueImage,
      {
        portraitComposition: outfit.portraitComposition || 1,
        dialogueExpression: outfit.dialogueExpression || '微笑',
      },
      exactPlace(dialogueLocation),
    )
    return clothNo
  }

  /** Uses the given picture, or has one generated from `wishes`. */
  async #draw(
    kind: DrawingKind,
    index: number,
    order: DrawingOrder,
    picture: string | undefined,
    wishes: Record<string, unknown>,
    location?: object,
  ) {
    const what = `${kind === 'outfit' ? '全身' : '对话'}立绘（${picture ? '本地上传' : 'AI 生成'}）`
    const tag = `cloth_${kind === 'outfit' ? 'full' : 'dlg'}_${index}`
    const picPath = picture && (await this.#media.uploadFor(order.characterNo, picture, tag))
    const source = picPath
      ? { createType: 1 as const, picPath, ...(location && { location }) }
      : { createType: 0 as const, ...wishes }
    await orderDrawing(order, kind, source, this.#client)
    this.#client.log(`    ${what}生成中...`)
  }

  async #untilDrawn(characterNo: string, clothNos: string[]) {
    this.#client.log(`  轮询 ${clothNos.length} 套服饰立绘生成状态...`)
    await this.#client.poll(async () => {
      const outfits = await queryOutfits(characterNo, this.#client)
      const own = outfits.filter(({ clothNo }) => clothNos.includes(clothNo))
      const failed = own.find(({ costumeDesign, dialoguePortrait }) =>
        [costumeDesign, dialoguePortrait].some(task => task?.status === ClothTaskStatus.Failed),
      )
      if (failed) throw new Error(`服饰「${failed.clothingName || failed.clothNo}」立绘生成失败`)
      const isDone = ({ costumeDesign, dialoguePortrait }: CharacterCloth) =>
        isGenerated(dialoguePortrait) && (!costumeDesign || isGenerated(costumeDesign))
      return (own.length === clothNos.length && own.every(isDone)) || undefined
    }, '服饰立绘生成超时')
    this.#client.log('  所有服饰立绘已生成成功')
  }

  async #send(path: string, characterNo: string, answers: Answers, clothNos: string[], more: object = {}) {
    const outfits = await queryOutfits(characterNo, this.#client)
    const body = { characterNo, ...bodyOf(this.#setup, answers, { clothNos, outfits }), ...more }
    // Saving a draft is free.
    if (path.endsWith('/updateCharacter')) {
      const { operateKey, videoNumber, videoAmount, totalAmount } = body.publishSettings.creationSettlement
      this.#client.log(
        `  结算参数：operateKey=${operateKey} videoNumber=${videoNumber} videoAmount=${videoAmount} totalAmount=${totalAmount}`,
      )
      this.#client.log('  最终创建角色接口请求参数', { api: path, params: body })
    }
    await this.#client.mutate(path, body)
  }

  /** Uploads or generates portrait and avatar, and waits until both are ready. */
  async #picture(characterNo: string, clothNo: string, role: BatchRole) {
    const order = (more: object) =>
      this.#client.mutate('/api/character/generateCharacterDetailImage', { characterNo, clothNo, ...more })
    const { portraitImage, avatarImage } = role
    if (portraitImage && avatarImage) {
      for (const [visualImageType, source, tag, name, key] of [
        [1, portraitImage, 'portrait', '形象图', 'generate_portrait'],
        [2, avatarImage, 'avatar', '头像', 'generate_avatar'],
      ] as const) {
        const filePath = await this.#media.uploadFor(characterNo, source, tag)
        this.#client.log(`  上传${name}（本地上传）...`)
        await order({ visualImageType, createType: 1, filePath, ...this.#price(key) })
      }
    } else {
      const { portraitImagePromptDefaultValue, headImagePromptDefaultValue } = this.#setup.form.textConfig
      const portraitImagePrompt = role.portraitImagePrompt || portraitImagePromptDefaultValue
      const headImagePrompt = role.headImagePrompt || headImagePromptDefaultValue
      if (!portraitImagePrompt) throw new Error('形象图提示词为空（portraitImagePrompt）')
      if (!headImagePrompt) throw new Error('头像提示词为空（headImagePrompt）')
      this.#client.log('  生成角色详情图（AI 生成，形象图+头像）...')
      const prompts = { portraitImagePrompt, headImagePrompt }
      await order({ visualImageType: 0, createType: 0, ...prompts, ...this.#price('generate_details') })
    }
    this.#client.log('  轮询详情图生成状态...')
    await this.#client.poll(async () => {
      const { data = {} } = await this.#client.query<{
        appImageStatus?: number
        avatarImageStatus?: number
      }>('/api/character/queryCharacterClothImage', { characterNo, clothNo })
      const { appImageStatus, avatarImageStatus } = data
      if (appImageStatus === DetailImageStatus.Failed) throw new Error('形象图生成失败')
      if (avatarImageStatus === DetailImageStatus.Failed) throw new Error('头像生成失败')
      const isDone = [appImageStatus, avatarImageStatus].every(status => status === DetailImageStatus.Success)
      return isDone || undefined
    }, '详情图生成超时')
    this.#client.log('  详情图已生成成功')
  }
}
