import { expect, test, vi } from 'vitest'
import { microphone } from '../../../native/media/microphone'
import { VoiceRecording } from './VoiceRecording'

test('a microphone that opens when nobody sees the recorder any more is closed again', async () => {
  const close = vi.fn()
  const opened = Promise.withResolvers<() => void>()
  vi.spyOn(microphone, 'listen').mockReturnValue(opened.promise)
  const recording = new VoiceRecording()
  const started = recording.start(
    () => 119,
    () => {},
  )
  recording.rest()
  opened.resolve(close)
  await started
  expect([recording.state, close.mock.calls.length]).toEqual(['none', 1])
})
