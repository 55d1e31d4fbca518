import { isRecord } from '../../../core/isRecord'
import { CharacterOperateConfig } from '../../../services/CharacterOperateConfig'
import { RoleFormSchema } from '../../../services/roles/form/RoleFormSchema'
import { filmOptions, usualFilms } from '../../../services/roles/form/settlement'
import { takeForm } from '../../../services/roles/form/takeForm'
import type { CloneVoice, TtsVoice } from '../../../services/voices/Voice'
import { BatchClient, messageOf, type Progress } from './BatchClient'
import { BatchMedia } from './BatchMedia'
import { type BatchRole, roleFault } from './BatchRole'
import type { BatchSetup } from './batchAnswers'
import { RoleMaker } from './RoleMaker'

export interface BatchResult {
  /** Index in the batch file. */
  index: number
  name: string
  success: boolean
  characterNo?: string
  error?: string
}

/**
 * Only one run at a time: a second would spend diamonds unnoticed. A stopped run stays here until its last request
 * ends.
 */
let running: BatchRoleCreator | undefined

/**
 * Creates the roles of a batch one after the other; a failed role doesn't stop the batch. Use a new instance for each
 * run.
 */
export class BatchRoleCreator {
  readonly #client: BatchClient
  readonly #media: BatchMedia

  constructor(onProgress: Progress) {
    this.#client = new BatchClient(onProgress)
    this.#media = new BatchMedia(this.#client)
  }

  cancel = () => this.#client.cancel()

  /** Returns a result for each role that was tried. */
  async run(roles: readonly unknown[]): Promise<BatchResult[]> {
    if (running) throw new Error('已有批量创建任务正在运行，请等待任务结束')
    running = this
    try {
      await this.#media.sweep()
      const setup = await this.#prepare()
      this.#client.throwIfStopped()
      return await this.#makeAll(roles, setup)
    } finally {
      await this.#media.clean()
      running = undefined
    }
  }

  async #makeAll(roles: readonly unknown[], setup: BatchSetup): Promise<BatchResult[]> {
    const client = this.#client
    const maker = new RoleMaker(client, this.#media, setup)
    const results: BatchResult[] = []
    for (const [index, role] of roles.entries()) {
      if (client.isStopped) break
      const name = (isRecord(role) && String(role.name ?? '')) || `角色${index + 1}`
      client.log(`===== 开始创建第 ${index + 1}/${roles.length} 个：${name} =====`)
      try {
        const fault = roleFault(role, setup)
        if (fault) throw new Error(fault)
        const characterNo = await maker.make(role as BatchRole)
        client.log(`✅ 第 ${index + 1} 个创建已提交：${name}`, { characterNo })
        results.push({ index, name, success: true, characterNo })
      } catch (failure) {
        if (client.isStopped) break
        const error = messageOf(failure)
        client.log(`❌ 第 ${index + 1} 个失败：${name} -> ${error}`)
        results.push({ index, name, success: false, error })
      }
    }
    const made = results.filter(({ success }) => success).length
    client.log(
      client.isStopped ? '已停止后续批量创建步骤' : `===== 批量结束：成功 ${made}/${results.length} =====`,
    )
    return results
  }

  /** Loads prices, form and default voice. Whatever fails to load is logged and replaced by a default. */
  async #prepare(): Promise<BatchSetup> {
    const client = this.#client
    client.throwIfStopped()
    client.log('拉取钻石配置与表单配置...')
    const without = async <Value>(ask: Promise<Value>, fallback: Value, words: string) =>
      ask.catch(error => {
        client.throwIfStopped()
        client.log(words, { error: messageOf(error) })
        return fallback
      })
    const prices = await without(
      CharacterOperateConfig.requestConfigs(),
      [],
      '钻石配置拉取失败（继续，diamondValue 取 0）',
    )
    const form = await without(
      client.query('/api/character/appConfig').then(({ data }) => takeForm(data)),
      RoleFormSchema,
      '表单配置 appConfig 拉取失败，使用本地默认配置继续',
    )
    const films = usualFilms(filmOptions(form))
    client.log(
      films
        ? `默认 CG 视频选项：${films.diamondKey}（${films.count} 个）`
        : '⚠️ 未从配置取到有效 CG 视频选项，提交可能因「CG视频数量必须大于0」失败',
    )
    const voice = await without(this.#firstVoice(), '', '音色列表拉取失败（继续，voice 留空）')
    client.log(`默认音色：${voice || '（未取到，将留空）'}`)
    return {
      form,
      prices: Object.fromEntries(prices.map(({ key, diamondValue }) => [key, diamondValue])),
      voice,
    }
  }

  async #firstVoice(): Promise<string> {
    const { data } = await this.#client.query<{ resultList?: TtsVoice[] }>('/api/user/config/ttsVoiceList')
    const own = async () => (await this.#client.query<CloneVoice[]>('/api/badge/cloneVoice/list')).data ?? []
    const voices = data?.resultList?.length ? data.resultList : await own()
    return voices[0]?.ttsValue ?? ''
  }
}
