import { makeAutoObservable, runInAction } from 'mobx'
import { background } from '../../../core/background'
import { isRecord } from '../../../core/isRecord'
import { LatestTask } from '../../../core/LatestTask'
import { parseJson } from '../../../core/parseJson'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { storage } from '../../../native/files/storage'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { toast, toastError } from '../../../services/Toast'
import { messageOf, Stopped } from './BatchClient'
import { BatchLog } from './BatchLog'
import { BatchRoleCreateModel } from './BatchRoleCreateModel'
import { BatchRoleCreator } from './BatchRoleCreator'

const LAST_ADDRESS = 'batch_role_create_json_url'
const TIMEOUT = 20 * SECOND

/** Downloads the batch file. Throws if it isn't a list of objects. */
async function load(url: string, signal: AbortSignal): Promise<readonly unknown[]> {
  const reply = await fetch(url, { signal }).catch(cause => {
    throw new NoAnswer(undefined, { cause })
  })
  if (!reply.ok) throw new Error(`下载失败 HTTP ${reply.status}`)
  const list = parseJson(await reply.text())
  if (list === undefined) throw new Error('JSON 解析失败，请检查文件格式')
  if (!Array.isArray(list) || !list.length || !list.every(isRecord))
    throw new Error('JSON 内容应为非空角色对象数组')
  return list
}

export class BatchRoleCreateVM {
  readonly model = new BatchRoleCreateModel()
  readonly #loading = new LatestTask()
  readonly #life = new Scope()
  #creator?: BatchRoleCreator

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    background(this.#recallAddress(), 'recall the address')
    this.#life.own(this.#loading.cancel)
    this.#life.own(() => this.#creator?.cancel())
    return this.#life.end
  }

  async #recallAddress() {
    const address = await storage.getItem(LAST_ADDRESS)
    runInAction(() => (this.model.jsonUrl ||= address ?? ''))
  }

  onChangeUrl(text: string) {
    if (!this.model.isIdle) return
    Object.assign(this.model, { jsonUrl: text, roles: [], results: undefined })
  }

  async onLoadJson() {
    const { model } = this
    if (!model.isIdle) return
    const url = model.jsonUrl.trim()
    if (!/^https?:\/\//i.test(url)) return toast('请输入有效的 http/https JSON 地址')
    Object.assign(model, { loading: true, roles: [], results: undefined })
    const timer = new Scope()
    let isLate = false
    try {
      await this.#loading.run(
        signal => {
          const limit = new AbortController()
          timer.own(() => signal.removeEventListener('abort', end))
          const end = () => limit.abort()
          signal.addEventListener('abort', end)
          timer.after(TIMEOUT, () => {
            isLate = true
            end()
          })
          return load(url, limit.signal)
        },
        roles => {
          model.roles = roles
          model.setLogs([`已加载 ${roles.length} 个角色配置，可点击「开始批量创建」`])
          background(storage.setItem(LAST_ADDRESS, url), 'remember the address')
          toast(`已解析 ${roles.length} 个角色`)
        },
      )
    } catch (error) {
      if (isLate) toast('下载超时，请检查网络或地址')
      else toastError(error)
    } finally {
      timer.end()
      runInAction(() => (model.loading = false))
    }
  }

  async onStart() {
    const { model } = this
    if (!model.isIdle) return
    const { roles } = model
    if (!roles.length) return toast('请先填写 JSON 地址并下载解析')
    Object.assign(model, { running: true, stopping: false, results: undefined })
    model.setLogs([`开始批量创建 ${roles.length} 个角色，请勿离开页面`])
    BatchLog.startSession(`批量创建 ${roles.length} 个角色`)
    const tell = (line: string, extra?: unknown) => {
      BatchLog.log(line, extra)
      this.appendLog(line)
    }
    this.#creator = new BatchRoleCreator(tell)
    try {
      const results = await this.#creator.run(roles)
      runInAction(() => (model.results = results))
    } catch (error) {
      tell(error instanceof Stopped ? error.message : `批量创建异常：${messageOf(error)}`)
    } finally {
      this.#creator = undefined
      runInAction(() => Object.assign(model, { running: false, stopping: false }))
    }
  }

  onStop() {
    const { model } = this
    if (!model.running || model.stopping) return
    model.stopping = true
    this.#creator?.cancel()
    this.appendLog('正在停止后续创建步骤，已提交的服务端任务仍可能完成')
  }

  async onViewHistory() {
    if (!this.model.isIdle) return
    try {
      const lines = (await BatchLog.readTodayLog()).split('\n').filter(Boolean)
      if (this.#life.isEnded) return
      if (!lines.length) return toast('今日暂无历史日志')
      runInAction(() => this.model.setLogs(lines))
      toast('已加载今日历史日志')
    } catch (error) {
      toastError(error)
    }
  }

  async onExportLog() {
    await BatchLog.exportTodayLog().catch(toastError)
  }

  appendLog(line: string) {
    this.model.setLogs([...this.model.logs, line])
  }
}
