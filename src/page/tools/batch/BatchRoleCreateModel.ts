import { makeAutoObservable, observableRef } from 'mobx'
import type { BatchResult } from './BatchRoleCreator'

const SHOWN_LINES = 300

export class BatchRoleCreateModel {
  jsonUrl = ''
  roles: readonly unknown[] = []
  loading = false
  running = false
  /** Somebody stopped the run, and it hasn't ended yet. */
  stopping = false
  logs: readonly string[] = []
  results?: readonly BatchResult[] = undefined

  constructor() {
    makeAutoObservable(this, { roles: observableRef, logs: observableRef, results: observableRef })
  }

  /** The newest lines. */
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
