import { makeAutoObservable, observableRef } from 'mobx'
import type { BatchResult } from './BatchRoleCreator'

const SHOWN_LINES = 300

export class BatchRoleCreateModel {
  jsonUrl = ''
  roles: readonly unknown[] = []
  loading = false
  running = false
  /** The user has stopped the run, but a request is still in flight. */
  stopping = false
  logs: readonly string[] = []
  results?: readonly BatchResult[] = undefined

  constructor() {
    makeAutoObservable(this, { roles: observableRef, logs: observableRef, results: observableRef })
  }

  /** Keeps the last `SHOWN_LINES` lines. */
  setLogs(lines: readonly string[]) {
    this.logs = lines.slice(-SHOWN_LINES)
  }

  get isIdle() {
    return !this.loading && !this.running
  }

  get successes() {
    return this.results?.filter(({ success }) => success).length ?? 0
  }
}
