import type { Id } from '../../core/ids'
import { ApiClient } from '../requests/ApiClient'

/** What the servers are generating for a role. */
interface Making {
  selfieGenerating?: unknown
  shortDramaGenerating?: unknown
  /** Moments that are being regenerated, and the results of finished ones. */
  redoGeneratingLibraryIds?: unknown
  redoResults?: unknown
}

export async function fetchTasksInProgress(role: Id, signal?: AbortSignal): Promise<Making> {
  const path = '/api/badge/role/querySelfieGenerateStatus'
  const { data } = await ApiClient.query<Making>(path, { roleId: String(role) }, { signal })
  return data ?? {}
}
