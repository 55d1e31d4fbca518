import { expect, test } from 'vitest'
import { fileAddress, filePath, sharedFolderOf } from './fileAddress'

test.each([
  ['/photos/summer 2026/100%/ü#1?.jpg', 'file:///photos/summer%202026/100%25/%C3%BC%231%3F.jpg'],
  ['content://media/external/images/42', 'content://media/external/images/42'],
])('%s is %s for a picture, and back', (path, address) => {
  expect(fileAddress(path)).toBe(address)
  expect(fileAddress(address)).toBe(address)
  expect(filePath(address)).toBe(path)
  expect(filePath(path)).toBe(path)
})

test('an address that was put together by hand is read as it stands', () => {
  expect(filePath('file:///caches/100%.jpg')).toBe('/caches/100%.jpg')
})

test.each([
  ['/data/user/0/com.example.app/files', '/storage/emulated/0/Android/data/com.example.app/files'],
  ['/data/user/10/com.example.app/files', '/storage/emulated/10/Android/data/com.example.app/files'],
  ['/data/data/com.example.app/files', '/storage/emulated/0/Android/data/com.example.app/files'],
  ['/mnt/expand/5b1a/user/0/com.example.app/files', undefined],
])('what an app keeps in %s it shares in %s', (documents, shared) =>
  expect(sharedFolderOf(documents)).toBe(shared),
)
