import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { utc } from '../../../sandbox/api/days'
import { files } from '../../native/files/files'
import { photoPicker } from '../../native/pictures/photoPicker'
import { Router } from '../../navigation/Router'
import { LoginCoordinator } from '../../services/account/LoginCoordinator'
import { UserCenter } from '../../services/account/UserCenter'
import { NoAnswer, Refusal } from '../../services/requests/ApiResponse'
import * as Toast from '../../services/Toast'
import { UploadService } from '../../services/uploads/UploadService'
import { PHOTO } from '../chat/testing/choosePhoto'
import { HomeStory } from '../chat/testing/HomeStory'
import { ACCOUNT } from '../chat/testing/SilentServer'

let story: HomeStory
beforeEach(async () => {
  story = new HomeStory()
  UserCenter.didLogin({ userId: ACCOUNT }, 'token')
  story.server.answers.generateDiamondCost = () => ({ selfie: 10, groupPhoto: 15 })
  story.server.answers.queryScheduleConfig = () => ({ id: 1, type: 1, videoSeconds: 5 })
  story.server.answers.listUserPhotos = () => [{ photoId: 3, photoUrl: 'https://media/me' }]
  await story.talkingTo(1)
  story.home.creations.openSelfieModal()
  await story.settle()
})
afterEach(() => story.end())

const sheets = () => {
  const { showSelfieModal, showMomentGeneratingModal } = story.home.creations
  const { showRoleSelfieGenerateModal, showUserPhotoPicker } = story.home.creations.pictures
  return { showSelfieModal, showRoleSelfieGenerateModal, showUserPhotoPicker, showMomentGeneratingModal }
}
const NOTICE = {
  showSelfieModal: false,
  showRoleSelfieGenerateModal: false,
  showUserPhotoPicker: false,
  showMomentGeneratingModal: true,
}

test('a selfie is ordered once, with the length that its price is for', async () => {
  const { pictures } = story.home.creations
  pictures.onRoleSelfiePress()
  await story.settle()
  expect(pictures.selfiePrice).toBe(10)
  pictures.tier.select(30)
  expect(pictures.selfiePrice).toBe(60)
  void pictures.onGenerateRoleSelfie()
  void pictures.onGenerateRoleSelfie()
  await story.settle()
  expect(story.server.asked('updateScheduleConfig')).toMatchObject([{ videoSeconds: 30 }])
  expect(story.server.asked('selfie')).toEqual([{ roleId: '1', deviceSn: 'VAPP1' }])
  expect(sheets()).toEqual(NOTICE)
})

test('a picture together can’t be ordered twice by closing its sheet meanwhile', async () => {
  const { pictures } = story.home.creations
  await pictures.onTogetherPress()
  await story.settle()
  const late = Promise.withResolvers<void>()
  story.server.answers.selfie = () => late.promise
  void pictures.onGenerateTogether()
  await story.settle()
  pictures.closeUserPhotoPicker()
  await pictures.onTogetherPress()
  void pictures.onGenerateTogether()
  late.resolve()
  await story.settle()
  expect(story.server.asked('selfie')).toEqual([
    { roleId: '1', deviceSn: 'VAPP1', photoId: 3, generateType: 2 },
  ])
  expect(sheets()).toEqual(NOTICE)
})

test('another role comes while a picture together is ordered: its sheet goes with the others', async () => {
  const { pictures } = story.home.creations
  await pictures.onTogetherPress()
  story.server.answers.selfie = () => new Promise(() => {})
  void pictures.onGenerateTogether()
  await story.settle()
  await story.bind(2)
  expect(Object.values(sheets())).toEqual([false, false, false, false])
})

test('prices that couldn’t be had are asked for again, and the failure is told once', async () => {
  const { creations } = story.home
  const told = vi.spyOn(Toast, 'toastError')
  const { generateDiamondCost } = story.server.answers
  story.server.answers.generateDiamondCost = () => {
    throw new NoAnswer()
  }
  creations.openSelfieModal()
  creations.pictures.onRoleSelfiePress()
  await story.settle()
  expect([creations.pictures.selfiePrice, told.mock.calls.length]).toEqual([null, 1])
  story.server.answers.generateDiamondCost = generateDiamondCost!
  creations.askForPrices()
  await story.settle()
  expect(creations.pictures.selfiePrice).toBe(10)
})

test('portraits that come after their owner has signed out are dropped', async () => {
  const late = Promise.withResolvers<unknown>()
  story.server.answers.listUserPhotos = () => late.promise
  const opened = story.home.creations.pictures.onTogetherPress()
  UserCenter.logout()
  await story.settle()
  late.resolve([{ photoId: 3, photoUrl: 'https://media/me' }])
  await story.settle()
  expect(story.home.creations.studio.userPhotos).toEqual([])
  await opened
})

/** The phone's photos contain a portrait, which can be uploaded. */
async function pickPortrait() {
  await files.write(PHOTO, 'picture')
  vi.spyOn(photoPicker, 'openLibrary').mockResolvedValue({ path: PHOTO, width: 640, height: 640 })
  vi.spyOn(UploadService, 'storeFile').mockResolvedValue('me.jpg')
}

test('a portrait is added and deleted once, although both responses are lost', async () => {
  const { studio } = story.home.creations
  const told = vi.spyOn(Toast, 'toastError')
  const photos = [{ photoId: 3, photoUrl: 'https://media/me' }]
  story.server.answers.listUserPhotos = () => photos
  await studio.loadUserPhotos()
  story.server.answers.saveUserPhoto = () => {
    photos.push({ photoId: 4, photoUrl: 'https://media/new' })
    throw new NoAnswer()
  }
  await pickPortrait()
  await studio.onAddUserPhoto()
  expect(studio).toMatchObject({ userPhotos: photos, selectedUserPhotoId: 4 })
  story.server.answers.deleteUserPhoto = () => {
    photos.pop()
    throw new NoAnswer()
  }
  await studio.onDeleteUserPhoto(4)
  expect(studio).toMatchObject({ userPhotos: [{ photoId: 3 }], selectedUserPhotoId: 3 })
  expect(told).not.toHaveBeenCalled()

  // Portraits that haven't loaded yet aren't mistaken for the new one, whose saving fails.
  studio.updateUserPhotos([])
  story.server.answers.saveUserPhoto = () => {
    throw new NoAnswer()
  }
  expect(await studio.onAddUserPhoto()).toBe(false)
})

test('a portrait is added and deleted once, although the list can’t be loaded afterwards', async () => {
  const { studio } = story.home.creations
  const told = vi.spyOn(Toast, 'toastError')
  const answerAndGoDown = (answer: unknown) => () => {
    story.server.answers.listUserPhotos = () => {
      throw new NoAnswer()
    }
    return answer
  }
  story.server.answers.listUserPhotos = () => [{ photoId: 3, photoUrl: 'https://media/me' }]
  story.server.answers.saveUserPhoto = answerAndGoDown({ photoId: 4 })
  story.server.answers.deleteUserPhoto = answerAndGoDown({})
  await pickPortrait()
  expect(await studio.onAddUserPhoto()).toBe(true)
  expect(studio).toMatchObject({
    userPhotos: [{ photoId: 3 }, { photoUrl: `file://${PHOTO}` }],
    selectedUserPhotoId: 4,
  })
  await studio.onDeleteUserPhoto(4)
  expect(studio).toMatchObject({ userPhotos: [{ photoId: 3 }], selectedUserPhotoId: 3 })
  expect(told).not.toHaveBeenCalled()
})

test('a portrait whose upload outlives its owner’s session isn’t saved for who signs in next', async () => {
  const { studio } = story.home.creations
  const late = Promise.withResolvers<string>()
  await pickPortrait()
  vi.mocked(UploadService.storeFile).mockReturnValue(late.promise)
  const added = studio.onAddUserPhoto()
  await story.settle()
  UserCenter.logout({ isExpired: true })
  LoginCoordinator.onLoginSuccess({ token: 'other', userId: 99 })
  late.resolve('me.jpg')
  await added
  expect(story.server.asked('saveUserPhoto')).toEqual([])
})

test('a portrait that was just added stands where the server lists it', async () => {
  const { studio } = story.home.creations
  const photos = [{ photoId: 3, photoUrl: 'https://media/me' }]
  story.server.answers.listUserPhotos = () => [...photos]
  story.server.answers.saveUserPhoto = () => {
    photos.unshift({ photoId: 4, photoUrl: 'https://media/new' })
    return { photoId: 4 }
  }
  await pickPortrait()
  await studio.onAddUserPhoto()
  expect(studio).toMatchObject({ userPhotos: photos, selectedUserPhotoId: 4 })
})

test('a portrait that was just added stays, and a deleted one stays away, though the server knows of neither', async () => {
  const { studio } = story.home.creations
  story.server.answers.listUserPhotos = () => [{ photoId: 3, photoUrl: 'https://media/me' }]
  story.server.answers.saveUserPhoto = () => ({ photoId: 4 })
  story.server.answers.deleteUserPhoto = () => ({})
  await pickPortrait()
  await studio.onAddUserPhoto()
  await studio.onDeleteUserPhoto(3)
  expect(studio).toMatchObject({ userPhotos: [{ photoId: 4 }], selectedUserPhotoId: 4 })
})

test('who has closed the chooser while the portraits load meets no sheet', async () => {
  const late = Promise.withResolvers<unknown>()
  story.server.answers.listUserPhotos = () => late.promise
  const { creations } = story.home
  creations.openSelfieModal()
  const opened = creations.pictures.onTogetherPress()
  creations.closeSelfieModal()
  late.resolve([{ photoId: 3, photoUrl: 'https://media/me' }])
  await opened
  expect(sheets().showUserPhotoPicker).toBe(false)
})

test('without enough diamonds the way to more opens, and the sheet waits', async () => {
  const goto = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  story.server.answers.selfie = () => {
    throw new Refusal({ code: 2046, message: 'poor' })
  }
  const { pictures } = story.home.creations
  pictures.onRoleSelfiePress()
  await story.settle()
  await pictures.onGenerateRoleSelfie()
  expect(goto).toHaveBeenCalledExactlyOnceWith('MyDiamondPage', { fromPage: 'ChatPage' })
  expect(sheets()).toMatchObject({ showRoleSelfieGenerateModal: true, showMomentGeneratingModal: false })
  expect(story.home.creations.pictures.roleSelfieSubmitting).toBe(false)
})

test.each([
  ['arrived all the same: the sheet goes', [{ type: 2, diamondCnt: 10 }], NOTICE],
  ['never arrived: the sheet waits', [], { showRoleSelfieGenerateModal: true }],
])('an order whose answer was lost %s', async (_case, records, expected) => {
  story.server.answers.selfie = () => {
    const resultList = records.map(record => ({ ...record, acceptTime: utc(Date.now()) }))
    story.server.answers.page = () => ({ resultList })
    throw new NoAnswer()
  }
  const { pictures } = story.home.creations
  pictures.onRoleSelfiePress()
  await story.settle()
  void pictures.onGenerateRoleSelfie()
  await story.settle()
  expect(sheets()).toMatchObject(expected)
})

test('the home asks until nothing is being made, also over a failure', async () => {
  const { studio } = story.home.creations
  const answers: unknown[] = [{ selfieGenerating: 'TRUE' }, undefined, { selfieGenerating: '0' }]
  story.server.answers.querySelfieGenerateStatus = () => {
    const answer = answers.shift()
    if (!answer) throw new Error('no connection')
    return answer
  }
  const before = story.server.asked('querySelfieGenerateStatus').length
  const asked = () => story.server.asked('querySelfieGenerateStatus').length - before
  await studio.querySelfieGenerateStatus()
  expect(studio.selfieGenerating).toBe(true)
  const counted = story.server.asked('timelineUnreadCount').length
  await story.pass(30_000)
  expect([asked(), studio.selfieGenerating]).toEqual([2, true])
  await story.pass(30_000)
  expect([asked(), studio.selfieGenerating]).toEqual([3, false])
  expect(story.server.asked('timelineUnreadCount')).toHaveLength(counted + 1)
  await story.pass(60_000)
  expect(asked()).toBe(3)
})

test('a selfie that was just ordered is seen to be made, though the server that is asked first is behind', async () => {
  const { pictures, studio } = story.home.creations
  pictures.onRoleSelfiePress()
  await story.settle()
  const answers = [{ selfieGenerating: false }]
  story.server.answers.querySelfieGenerateStatus = () => answers.shift() ?? { selfieGenerating: true }
  await pictures.onGenerateRoleSelfie()
  await story.pass(4000)
  expect(studio.selfieGenerating).toBe(true)
})
