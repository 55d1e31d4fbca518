import { expect, test } from 'vitest'
import { fileAddress, filePath, sharedFolderOf, webAddress } from './fileAddress'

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
  [
    'https://a.example/summer sun|100%.jpg?by={me}',
    'https://a.example/summer%20sun%7C100%25.jpg?by=%7Bme%7D',
  ],
  ['https://a.example/光.mp4', 'https://a.example/%E5%85%89.mp4'],
  [
    'https://a.example/a%20b%2F%25c.mp4?sign=a%2Bb+c/d=&e#f',
    'https://a.example/a%20b%2F%25c.mp4?sign=a%2Bb+c/d=&e#f',
  ],
])('%s is downloaded from %s', (address, encoded) => expect(webAddress(address)).toBe(encoded))

test.each([
  ['/data/user/0/com.example.app/files', '/storage/emulated/0/Android/data/com.example.app/files'],
  ['/data/user/10/com.example.app/files', '/storage/emulated/10/Android/data/com.example.app/files'],
  ['/data/data/com.example.app/files', '/storage/emulated/0/Android/data/com.example.app/files'],
  ['/mnt/expand/5b1a/user/0/com.example.app/files', undefined],
])('what an app keeps in %s it shares in %s', (documents, shared) =>
  expect(sharedFolderOf(documents)).toBe(shared),
)
