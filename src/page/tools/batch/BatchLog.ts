import { files } from '../../../native/files/files'
import { DayFile } from '../../../services/saved/DayFile'

const file = new DayFile(files, { folder: 'batch_logs', prefix: 'batch', exportedAs: 'batch-log', days: 7 })

/** Returns strings unchanged, other values as JSON. */
export function asText(value: unknown): string {
  if (value === undefined || value === null) return ''
  if (typeof value === 'string') return value
  try {
    return JSON.stringify(value)
  } catch {
    return String(value)
  }
}

/** Log file of the batch tool, one a day, kept for a week. */
export const BatchLog = {
  log(message: string, extra?: unknown) {
    const more = asText(extra)
    file.write(more ? `${message} ${more}` : message)
  },
  startSession(title: string) {
    BatchLog.log('='.repeat(50))
    BatchLog.log(`# ${title}`)
  },
  readTodayLog: file.read,
  exportTodayLog: () => file.export(),
}
