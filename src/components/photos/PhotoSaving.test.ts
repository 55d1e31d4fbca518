import { expect, test, vi } from 'vitest'
import { files } from '../../native/files/files'
import { gallery } from '../../native/pictures/gallery'
import { nativeToast } from '../../native/toast'
import { PermissionManager } from '../../services/PermissionManager'
import { PhotoSaving } from './PhotoSaving'

const fail = async () => Promise.reject(new Error('No'))

test.each([
  ['saved', async () => 9, async () => true, '保存成功'],
  ['not saved when its server is out of reach', fail, async () => true, '保存失败'],
  ['not saved on a full phone', async () => 9, fail, '保存失败'],
])('a paid photo that the host never cached is %s', async (_case, download, keep, words) => {
  vi.spyOn(PermissionManager, 'checkMediaSavePermission').mockResolvedValue(true)
  const fetched = vi.spyOn(files, 'download').mockImplementation(download)
  const kept = vi.spyOn(gallery, 'saveImage').mockImplementation(keep)
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  await new PhotoSaving().save('https://a.b/photo.PNG?sign=1')
  const file = fetched.mock.lastCall?.[1]
  expect(file).toMatch(/\/chat_photo_\d+\.PNG$/)
  expect(kept.mock.calls).toEqual(download === fail ? [] : [[file]])
  expect(told.mock.calls.map(([{ message }]) => message)).toEqual([words])
})
