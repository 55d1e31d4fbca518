import { expect, test, vi } from 'vitest'
import { files } from '../../native/files/files'
import * as copying from '../../native/pictures/jpegCopy'
import { UploadService } from '../uploads/UploadService'
import { MAX_CHAT_PHOTO_BYTES, parseHistoryPhotos, uploadChatPhoto } from './chatPhotoMessage'

const COPY = `${files.caches}/copy.jpg`
const ofLibrary = { id: '1', uri: 'photo', width: 300, height: 300 }

/** Makes the photo library export copies of this size, in bytes. */
const withLibrary = (size: number) =>
  vi.spyOn(copying, 'jpegCopy').mockImplementation(async () => {
    await files.write(COPY, new Uint8Array(size))
    return { path: COPY, width: 300, height: 300 }
  })

test.each([
  { name: 'as large as allowed', size: MAX_CHAT_PHOTO_BYTES, stored: 'key' },
  { name: 'too large', size: MAX_CHAT_PHOTO_BYTES + 1, stored: '图片大小不能超过10MB' },
  { name: 'not taken by the storage', size: 1, result: '0', stored: '图片上传失败' },
])('a photo of the library leaves no copy behind: $name', async ({ size, result = '1', stored }) => {
  withLibrary(size)
  vi.spyOn(UploadService, 'aliOSSupLoadAuto').mockResolvedValue([{ objectKey: 'key', result, host: '' }])
  const outcome = await uploadChatPhoto(ofLibrary).then(
    ({ key }) => key,
    ({ message }) => message,
  )
  expect(outcome).toBe(stored)
  await vi.waitFor(async () => expect(await files.stat(COPY)).toBeUndefined())
})

test('a photo in which nothing can be told is not even copied', async () => {
  const copy = withLibrary(1)
  await expect(uploadChatPhoto({ ...ofLibrary, height: 299 })).rejects.toThrow('300px')
  expect(copy).not.toHaveBeenCalled()
})

test('the photos of an earlier round are those with an address', () => {
  const inputMediaList = [{ url: 'HTTPS://media/1' }, { url: 'file:///2' }, null, {}]
  expect(parseHistoryPhotos({ inputContentType: '3', inputMediaList })).toEqual([{ url: 'HTTPS://media/1' }])
  expect(parseHistoryPhotos({ inputContentType: 1, inputMediaList })).toEqual([])
})
