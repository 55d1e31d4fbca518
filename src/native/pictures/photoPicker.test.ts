import { expect, test, vi } from 'vitest'
import { photoPicker } from './photoPicker'
import { systemPicker } from './systemPicker'

const AS_IT_IS = { compressImageQuality: 1, forceJpg: false }
const picture = (name: string) => ({ uri: `file:///${name}.jpg`, width: 800, height: 800 })

test.each([
  ['whoever asks for the same again gets that picture', 'avatar', 'old'],
  ['whoever asks for something else gets a new one', 'chat', 'new'],
])('the system ends the app while somebody chooses: %s', async (_case, purpose, got) => {
  const open = vi.spyOn(systemPicker, 'openLibrary').mockReturnValueOnce(new Promise(() => {}))
  void photoPicker.openLibrary('avatar', AS_IT_IS)
  await vi.waitFor(() => expect(open).toHaveBeenCalled())
  vi.spyOn(systemPicker, 'takeWaiting').mockResolvedValueOnce(picture('old'))
  open.mockResolvedValue(picture('new'))
  expect(await photoPicker.openLibrary(purpose, AS_IT_IS)).toMatchObject({ path: `/${got}.jpg` })
  vi.restoreAllMocks()
})
