import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { withTimeout } from '../../../core/withTimeout'
import { RecordBridge } from '../../../native/media/recorder'

const log = createLog('closeRecorder')

const CLOSE_TIMEOUT = 3 * SECOND

/** Resolves after the recorder's last packet. If it fails or doesn't answer, the microphone is released anyway. */
export async function closeRecorder(): Promise<void> {
  try {
    await withTimeout(
      RecordBridge.stopRecord(),
      CLOSE_TIMEOUT,
      () => new Error('The recorder doesn’t answer'),
    )
  } catch (error) {
    log.error('the microphone did not close', { error })
    RecordBridge.releaseResource()
  }
}
