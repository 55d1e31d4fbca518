import { inTime } from '../../../core/inTime'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { RecordBridge } from '../../../native/media/recorder'

const log = createLog('closeRecorder')

const LONGEST_CLOSING = 3 * SECOND

/** Resolves once the recorder has given its last packet. One that fails, or doesn't answer, loses the microphone. */
export async function closeRecorder(): Promise<void> {
  try {
    await inTime(RecordBridge.stopRecord(), LONGEST_CLOSING, () => new Error('The recorder doesn’t answer'))
  } catch (error) {
    log.error('the microphone did not close', { error })
    RecordBridge.releaseResource()
  }
}
