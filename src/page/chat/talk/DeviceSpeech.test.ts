import { runInAction } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { HomeStyleStore } from '../../../services/HomeStyleStore'
import { WsButtonType } from '../ChatConstants'
import { ChatScreenModel } from '../ChatScreenModel'
import { grantedMicrophone } from '../testing/grantedMicrophone'
import { understanding } from '../testing/understanding'
import { DeviceSpeech } from './DeviceSpeech'
import { engineOf } from './engines'

test('the recogniser learns the next role’s words between two sentences, and then listens', async () => {
  grantedMicrophone()
  const recogniser = understanding('Good evening')
  const steps: string[] = []
  const learnt = Promise.withResolvers<void>()
  recogniser.startRecognition.mockImplementation(async () => void steps.push('listens'))
  recogniser.prepareRecognition.mockImplementation(async () => {
    steps.push('learns')
    await learnt.promise
    return { ready: true }
  })
  const words = Promise.withResolvers<object>()
  vi.spyOn(HomeStyleStore.hotWords, 'getCachedLocalAsrStartOptions').mockResolvedValue({})
  const model = new ChatScreenModel()
  const speech = new DeviceSpeech(
    {
      model,
      gameplay: { interactionActive: true },
      sendEntry: { checkContentModeration: async () => true, setChecking() {} },
      turn: { sendDeviceText: async () => true },
      voice: { playerWasTaken() {} },
    } as never,
    engineOf(false)!,
  )
  onTestFinished(speech.start())
  const press = () => ({ button: WsButtonType.Conversation, since: 0, isHeld: true })
  const passTime = () => new Promise(resolve => setTimeout(resolve))

  await speech.listen(press())
  vi.mocked(HomeStyleStore.hotWords.getCachedLocalAsrStartOptions).mockReturnValueOnce(words.promise as never)
  runInAction(() => (model.currentRoleId = 8))
  words.resolve({})
  await passTime()
  expect(steps).toEqual(['listens'])

  await speech.send(press(), () => true)
  await passTime()
  const listening = speech.listen(press())
  await passTime()
  expect(steps).toEqual(['listens', 'learns'])
  learnt.resolve()
  await listening
  expect(steps).toEqual(['listens', 'learns', 'listens'])
})
