import { expect, test, vi } from 'vitest'
import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { nativeToast } from '../../native/toast'
import { PermissionManager } from '../../services/PermissionManager'
import { PhotoSaving } from './PhotoSaving'

test.each([
  ['saved', async () => 9, '保存成功'],
  ['not saved when its server is out of reach', async () => Promise.reject(new Error('404')), '保存失败'],
])('a paid photo that the host never cached is %s', async (_case, download, words) => {
  vi.spyOn(PermissionManager, 'checkMediaSavePermission').mockResolvedValue(true)
  const fetched = vi.spyOn(files, 'download').mockImplementation(download)
  const kept = vi.spyOn(gallery, 'saveImage').mockResolvedValue(true)
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  await new PhotoSaving().save('https://a.b/photo.PNG?sign=1')
  const file = fetched.mock.lastCall?.[1]
  expect(file).toMatch(/\/chat_photo_\d+\.PNG$/)
  expect(kept.mock.calls).toEqual(words === '保存成功' ? [[file]] : [])
  expect(told.mock.calls.map(([{ message }]) => message)).toEqual([words])
})
