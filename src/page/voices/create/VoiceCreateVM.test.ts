import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { MINUTE } from '../../../core/time'
import { microphone } from '../../../native/media/microphone'
import { RecordBridge } from '../../../native/media/recorder'
import { VoiceCreateVM } from './VoiceCreateVM'

test('who records anew after an order without an answer orders what they said then', async () => {
  const { sandbox, user, pass } = await EditorStory.begin({ pace: 1 })
  vi.spyOn(sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
  vi.spyOn(RecordBridge, 'requestPermission').mockResolvedValue(true)
  let speak = (_samples: Int16Array, _rate: number) => {}
  vi.spyOn(microphone, 'listen').mockImplementation(async listener => {
    speak = listener
    return () => {}
  })
  const page = new VoiceCreateVM(() => {})
  onTestFinished(page.start())
  page.onModeChange(false)
  page.onNameChange('Me')
  const order = async () => {
    await page.toggleRecording()
    speak(new Int16Array(30 * 16_000).fill(9), 16_000)
    await page.finishRecording()
    void page.onCreate()
    await pass(5 * MINUTE)
  }
  sandbox.trouble.nextRequest('/api/badge/cloneVoice/add', 'late')
  await order()
  page.onDelete()
  await order()
  expect(user.voices).toHaveLength(2)
})

test.each<[string, (page: VoiceCreateVM) => void]>([
  ['another quality', page => page.onQualityChange(1)],
  ['another screen', page => page.rest()],
])('%s ends the sample that is heard', async (_case, act) => {
  await EditorStory.begin()
  const page = new VoiceCreateVM(() => {})
  onTestFinished(page.start())
  page.onPlay()
  act(page)
  expect(page.isPlaying).toBe(false)
})
