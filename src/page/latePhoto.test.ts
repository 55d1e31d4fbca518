import { beforeEach, expect, test, vi } from 'vitest'
import * as cropper from '../modals/PictureCropModal'
import { photoPicker } from '../native/pictures/photoPicker'
import { appStack } from '../navigation/appStack'
import { PageRegistrar } from '../navigation/PageRegistrar'
import { AccountInfoVM } from './account/info/AccountInfoVM'
import { choosePicture } from './create/editor/choosePicture'
import type { Overlay } from './create/editor/Overlays'

beforeEach(async () => {
  PageRegistrar.register({ Home: () => () => null, Form: () => () => null }, {})
  await Promise.all(['Home', 'Form'].map(name => PageRegistrar.load(name)))
  void appStack.setRoot('root', { id: 'home', name: 'Home' })
  void appStack.push('home', { id: 'form', name: 'Form' })
})

test.each<[string, () => unknown]>([
  ['the account', () => new AccountInfoVM().changeAvatar('album')],
  [
    'the role editor',
    () => {
      const show = (overlay: Overlay) => overlay.kind === 'sheet' && overlay.options[1]!.onPress!()
      choosePicture({ show } as never, 'portrait', picture => cropper.chooseCrop({ picture, shape: 'free' }))
    },
  ],
])('a photo that the cloud sends late is cropped over its own screen only: %s', async (_screen, choose) => {
  const crop = vi.spyOn(cropper, 'chooseCrop').mockResolvedValue(undefined)
  for (const isStillThere of [true, false]) {
    const photo = Promise.withResolvers<{ path: string; width: number; height: number }>()
    vi.spyOn(photoPicker, 'openLibrary').mockReturnValue(photo.promise)
    choose()
    if (!isStillThere) void appStack.popTo('home')
    photo.resolve({ path: '/photo.jpg', width: 900, height: 900 })
    await new Promise(setImmediate)
    expect(crop).toHaveBeenCalledTimes(1)
  }
})
