import { beforeEach, expect, test, vi } from 'vitest'
import type { DownloadOptions } from '../../native/files/files'
import { FileDownload } from './FileDownload'

beforeEach(() => void vi.useFakeTimers())

/** A phone with one download in progress; the test resolves the request and reports the progress. */
function phone({ maySave = true } = {}) {
  const saved: string[] = []
  const removed: string[] = []
  const network = Promise.withResolvers<number>()
  let options: DownloadOptions = {}
  const download = new FileDownload({
    files: {
      caches: '/caches',
      download: (_url, _path, given = {}) => {
        options = given
        return network.promise
      },
      remove: async path => void removed.push(path),
    },
    maySave: async () => maySave,
    save: async path => void saved.push(path),
  })
  const events: string[] = []
  const started = download.start('https://cdn/clips/fox.mp4?key=1', () => events.push('arrived'))
  return {
    ...{ download, events, saved, removed, network, started },
    receive: (written: number, total: number) => options.onProgress?.(written, total),
  }
}
const MB = 1024 * 1024

test('tells five times a second how far it is, and hands the whole file to the gallery', async () => {
  const { download, events, saved, removed, network, started, receive } = phone()
  await vi.advanceTimersByTimeAsync(0)
  receive(1.5 * MB, 6 * MB)
  vi.advanceTimersByTime(50)
  receive(2 * MB, 6 * MB)
  expect(download).toMatchObject({ written: 1.5 * MB, part: 0.25 })

  network.resolve(6 * MB)
  await started
  expect(download).toMatchObject({ written: 6 * MB, part: 1 })
  expect({ events, saved }).toEqual({ events: ['arrived'], saved: ['/caches/fox.mp4'] })
  await vi.advanceTimersByTimeAsync(0)
  expect(removed).toEqual(saved)
})

test.each([
  ['people refused the gallery', { maySave: false }, () => {}],
  [
    'they closed it meanwhile',
    {},
    ({ download, network }: ReturnType<typeof phone>) => {
      download.stop()
      network.resolve(6 * MB)
    },
  ],
  ['the network failed', {}, ({ network }: ReturnType<typeof phone>) => network.reject(new Error('lost'))],
])('nothing is saved when %s', async (_case, options, happens) => {
  const opened = phone(options)
  await vi.advanceTimersByTimeAsync(0)
  opened.receive(MB, 6 * MB)
  happens(opened)
  await opened.started
  expect(opened).toMatchObject({ events: [], saved: [] })
  if (_case === 'the network failed') expect(opened.download).toMatchObject({ written: 0, part: 0 })
})
