import { expect, test, vi } from 'vitest'
import { files } from '../../../native/files/files'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { AppRestart } from '../../../services/AppRestart'
import { LoginCoordinator } from '../../../services/account/LoginCoordinator'
import { ChatVM } from '../ChatVM'
import { choosePhoto } from '../testing/choosePhoto'
import { openChat, passTime } from '../testing/openChat'
import { ACCOUNT } from '../testing/SilentServer'

vi.mock('../../../native/platform', async load => ({ ...(await load<object>()), isAndroid: true }))

/** Android ends the app while its camera is open, beside half a message to role 7 with a photo. */
async function takePhoto() {
  const home = await openChat()
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await home.activate(7)
  await choosePhoto(home.chat, home.server)
  home.chat.composer.setInputText('Luna, do you')
  void home.chat.draftRecovery.persistWhile(() => new Promise(() => {}))
  const path = `${files.caches}/taken.jpg`
  await files.write(path, 'picture')
  const fetching = vi.spyOn(photoPicker, 'takeWaiting')
  fetching.mockResolvedValueOnce({ path, width: 700, height: 700 })
  const found = () => [home.chat.composer.inputText, home.chat.photoTurn.selectedChatPhoto?.width]
  return { home, fetching, found }
}

test('a photo that was taken meanwhile waits with its words for their role', async () => {
  const { home, found } = await takePhoto()
  await home.startAgain(async () => {
    home.server.activeRole = 8
  })
  expect(found()).toEqual(['', undefined])
  await home.activate(7)
  expect(found()).toEqual(['Luna, do you', 700])
})

test('words outlive a start that ends while the photo is fetched', async () => {
  const { home, fetching, found } = await takePhoto()
  await passTime()
  home.chat.end()
  fetching.mockReset().mockReturnValueOnce(new Promise(() => {}))
  const start = new ChatVM()
  start.start()
  await passTime()
  void start.draftRecovery.restoreDraft()
  await passTime(1000)
  start.end()
  await home.startAgain()
  expect(found()).toEqual(['Luna, do you', 640])
})

test('a guest who signs in before the draft is restored finds it, too', async () => {
  const home = await openChat()
  home.chat.composer.setInputText('Luna, do you')
  AppRestart.stateChanged('background')
  await passTime()
  home.chat.end()
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: ACCOUNT })
  await home.startAgain()
  expect(home.chat.composer.inputText).toBe('Luna, do you')
})
