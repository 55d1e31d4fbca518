import { expect, test, vi } from 'vitest'
import { files } from '../../../simulator/native/files/files'
import { HOUR } from '../../core/time'
import { forgetPictureCopies } from './pictureCopies'

test('copies of pictures go once they are old enough and no draft names them, and nothing else does', async () => {
  vi.spyOn(files, 'shared', 'get').mockReturnValue('/shared')
  const at = (name: string) => `${files.caches}/${name}`
  const copies = ['ImagePicker/a.heic', 'ImageManipulator/b.jpg', '1798080000000.png'].map(at)
  const drafts = JSON.stringify({ photo: { path: at('ImageManipulator/c.jpg') } })
  const kept = ['ImageManipulator/c.jpg', 'preview_video_1.mp4', 'role_avatar_cache/1.png'].map(at)
  kept.push('/shared/1798080000000.png')
  for (const path of [...copies, ...kept]) await files.write(path, 'x')
  await forgetPictureCopies(HOUR)
  expect((await Promise.all(copies.map(files.stat))).every(Boolean)).toBe(true)
  await forgetPictureCopies(0, drafts)
  expect((await Promise.all(copies.map(files.stat))).some(Boolean)).toBe(false)
  expect((await Promise.all(kept.map(files.stat))).every(Boolean)).toBe(true)
})
