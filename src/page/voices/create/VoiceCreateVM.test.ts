import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { files } from '../../../native/files/files'
import { microphone } from '../../../native/media/microphone'
import { RecordBridge } from '../../../native/media/recorder'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { UploadService } from '../../../services/uploads/UploadService'
import { VoiceCreateVM } from './VoiceCreateVM'

/** Opens the screen with a simulated microphone. */
async function speaking() {
  const story = await EditorStory.begin({ pace: 1 })
  vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
  vi.spyOn(RecordBridge, 'requestPermission').mockResolvedValue(true)
  let speak = (_samples: Int16Array, _rate: number) => {}
  vi.spyOn(microphone, 'listen').mockImplementation(async listener => {
    speak = listener
    return () => {}
  })
  const page = new VoiceCreateVM(() => {})
  const close = page.start()
  onTestFinished(close)
  page.onModeChange(false)
  page.onNameChange('Me')
  const begin = async () => {
    await page.toggleRecording()
    speak(new Int16Array(30 * 16_000).fill(9), 16_000)
  }
  const record = async () => {
    await begin()
    await page.finishRecording()
  }
  const order = async () => {
    void page.onCreate()
    await story.pass(5 * MINUTE)
  }
  return { ...story, page, close, begin, record, order }
}

test('a finished recording is there again after the phone has ended the app, for the quality that was chosen', async () => {
  const { pass, page, record } = await speaking()
  page.onQualityChange(1)
  await record()
  UserCenter.drafts.captureOpenForms()
  const again = new VoiceCreateVM(() => {})
  onTestFinished(again.start())
  await pass()
  expect([again.name, again.sample, again.qualityType]).toEqual(['Me', page.sample, 1])
})

const leaveApp = () => {
  appEvents.emit('APP_STATE_CHANGE', 'background')
  AppRestart.stateChanged('background')
  onTestFinished(() => AppRestart.stateChanged('active'))
}

test.each<[string, (phone: Awaited<ReturnType<typeof speaking>>) => unknown]>([
  [
    'the phone ends the app',
    async ({ pass }) => {
      leaveApp()
      await pass()
      UserCenter.drafts.clear()
      await UserCenter.setup()
    },
  ],
  [
    'Android closes and reopens all screens',
    async ({ pass, close }) => {
      leaveApp()
      await pass()
      close()
    },
  ],
  [
    'the server ends the session',
    ({ sandbox, user, close }) => {
      UserCenter.logout({ isExpired: true })
      close()
      UserCenter.didLogin({ userId: user.id }, sandbox.records.startSession(user))
    },
  ],
])('a recording that is under way comes back as a finished one after %s', async (_case, end) => {
  onTestFinished(AppRestart.persistOnExit(UserCenter.drafts))
  const phone = await speaking()
  await phone.begin()
  await end(phone)
  const again = new VoiceCreateVM(() => {})
  onTestFinished(again.start())
  await phone.pass()
  expect(again.sample?.duration).toBe(30)
  expect((await files.read(again.sample!.uri)).length).toBe(44 + 2 * 30 * 16_000)
})

test('on a full phone no older recording takes the place of one that can’t be written', async () => {
  const { page, record, pass } = await speaking()
  await record()
  page.onDelete()
  vi.spyOn(files, 'write').mockRejectedValueOnce(new Error('full'))
  await record()
  UserCenter.drafts.captureOpenForms()
  const again = new VoiceCreateVM(() => {})
  onTestFinished(again.start())
  await pass()
  expect([again.name, again.sample]).toEqual(['Me', undefined])
})

test('a recording that was under way doesn’t stay on the phone when its speaker signs out', async () => {
  const { pass, close, begin } = await speaking()
  const recording = `${files.documents}/record.wav`
  await files.remove(recording)
  await begin()
  UserCenter.logout()
  close()
  await pass(5000)
  expect(await files.stat(recording)).toBeUndefined()
})

test('a sample is uploaded once, also when the order fails before it is sent', async () => {
  const { sandbox, user, record, order } = await speaking()
  await record()
  sandbox.trouble.refuse('/api/badge/cloneVoice/list', 500)
  await order()
  expect(user.voices ?? []).toHaveLength(0)
  await order()
  expect(user.voices).toHaveLength(1)
  expect(UploadService.aliOSSupLoadAuto).toHaveBeenCalledTimes(1)
})

test.each<[string, (page: VoiceCreateVM) => VoiceCreateVM]>([
  [
    'the phone has ended the app',
    () => {
      UserCenter.drafts.captureOpenForms()
      const again = new VoiceCreateVM(() => {})
      onTestFinished(again.start())
      return again
    },
  ],
  [
    'they have looked at the choice of files',
    page => {
      page.onModeChange(true)
      page.onModeChange(false)
      return page
    },
  ],
])('a free voice that came late isn’t made twice by who presses again after %s', async (_case, goOn) => {
  const { sandbox, user, page, pass, record, order } = await speaking()
  sandbox.trouble.nextRequest('/api/badge/cloneVoice/add', 'late')
  await record()
  await order()
  const again = goOn(page)
  await pass()
  void again.onCreate()
  await pass(MINUTE)
  expect(user.voices).toHaveLength(1)
})

test('who records anew after an order without an answer orders what they said then', async () => {
  const { sandbox, user, page, record, order } = await speaking()
  sandbox.trouble.nextRequest('/api/badge/cloneVoice/add', 'late')
  await record()
  await order()
  page.onDelete()
  await record()
  await order()
  expect(user.voices).toHaveLength(2)
  expect(UploadService.aliOSSupLoadAuto).toHaveBeenCalledTimes(2)
})

test('a voice is cloned from the sample on the screen, not from that of the order before', async () => {
  const { page, record, order } = await speaking()
  await record()
  const recorded = page.sample!.uri
  await order()
  page.onModeChange(true)
  const chosen = ['file:///one.mp3', 'file:///two.mp3']
  for (const uri of chosen) {
    page.chooseFile({ uri, name: 'sample.mp3', size: 1000 })
    page.onLoad(uri, 30)
    await order()
  }
  page.onDelete()
  page.onModeChange(false)
  await order()
  const uploads = vi.mocked(UploadService.aliOSSupLoadAuto).mock.calls
  expect(uploads.map(([[file]]) => file!.filePath)).toEqual([recorded, ...chosen, recorded])
})

test.each<[string, (page: VoiceCreateVM) => void]>([
  ['another quality', page => page.onQualityChange(1)],
  ['another screen', page => page.disappeared()],
])('%s ends the sample that is heard', async (_case, act) => {
  await EditorStory.begin()
  const page = new VoiceCreateVM(() => {})
  onTestFinished(page.start())
  page.onPlay()
  act(page)
  expect(page.isPlaying).toBe(false)
})
