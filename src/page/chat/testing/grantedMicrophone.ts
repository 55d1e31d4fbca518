import { vi } from 'vitest'
import { RecordBridge } from '../../../native/media/recorder'

/** 60 ms of voice. */
const PACKET = new Uint8Array([0b01011_0_00, 1])

/** A microphone that the app may use. `hear` records one packet if it is open. */
export function grantedMicrophone() {
  let tell = (_packet: Uint8Array) => {}
  const microphone = {
    isOpen: false,
    state: 'granted' as 'granted' | 'refused' | 'undecided',
    hear() {
      if (microphone.isOpen) tell(PACKET)
    },
  }
  const setOpen = (isOpen: boolean) => {
    microphone.isOpen = isOpen
  }
  vi.spyOn(RecordBridge, 'addRecordListener').mockImplementation(listener => {
    tell = listener
    return () => {}
  })
  vi.spyOn(RecordBridge, 'checkPermission').mockImplementation(async () => microphone.state)
  vi.spyOn(RecordBridge, 'startRecord').mockImplementation(async () => setOpen(true))
  vi.spyOn(RecordBridge, 'stopRecord').mockImplementation(async () => setOpen(false))
  vi.spyOn(RecordBridge, 'releaseResource').mockImplementation(() => setOpen(false))
  return microphone
}
