import { expect, test, vi } from 'vitest'
import { permissions } from '../permissions'
import { photoPicker } from './photoPicker'
import { systemPicker } from './systemPicker'

vi.mock('../platform', () => ({ OS: 'android', isAndroid: true, isIOS: false, systemVersion: 28 }))

const AS_IT_IS = { compressImageQuality: 1, forceJpg: false }
const file = (name: string) => ({ uri: `file:///${name}`, width: 800, height: 800 })

test.each([
  ['who asks for the same again gets it', () => photoPicker.openLibrary('outfit 1', AS_IT_IS), 'chosen'],
  ['who asks for something else chooses anew', () => photoPicker.openLibrary('outfit 2', AS_IT_IS), 'new'],
  ['who wants to take one gets the camera', () => photoPicker.openCamera('outfit 1', AS_IT_IS), 'taken'],
  ['who wants a video gets no picture', () => photoPicker.openVideos('outfit 1'), 'film'],
])('the system ended the app while somebody chose a picture: %s', async (_case, ask, got) => {
  vi.spyOn(permissions, 'request').mockResolvedValue('granted')
  const open = vi.spyOn(systemPicker, 'openLibrary').mockReturnValueOnce(new Promise(() => {}))
  void photoPicker.openLibrary('outfit 1', AS_IT_IS)
  await vi.waitFor(() => expect(open).toHaveBeenCalled())
  vi.spyOn(systemPicker, 'takeWaiting').mockResolvedValueOnce(file('chosen'))
  open.mockResolvedValue(file('new'))
  vi.spyOn(systemPicker, 'openCamera').mockResolvedValue(file('taken'))
  vi.spyOn(systemPicker, 'openVideos').mockResolvedValue(file('film'))
  expect(JSON.stringify(await ask())).toContain(got)
})

test.each([
  ['camera', 'refused'],
  ['savePhotos', 'unstored'],
])('Android 9: who refuses "%s" can’t use the camera', async (refused, outcome) => {
  vi.spyOn(permissions, 'request').mockImplementation(async name => (name === refused ? 'denied' : 'granted'))
  vi.spyOn(systemPicker, 'openCamera').mockRejectedValue(new Error('User rejected permissions'))
  expect(await photoPicker.openCamera('outfit 1', AS_IT_IS)).toBe(outcome)
})
