import { expect, test, vi } from 'vitest'
import { MediaFullScreenVM } from './MediaFullScreenVM'

test('a video that was damaged on its way is fetched again when it is next opened', async () => {
  const fetched = vi.fn(async () => new Response('half a film'))
  vi.stubGlobal('fetch', fetched)
  const open = async () => {
    const vm = new MediaFullScreenVM({ mediaType: 'video', mediaUri: 'https://media/moment.mp4' })
    vm.start()
    await vi.waitFor(() => expect(vm.isLoading).toBe(false))
    return vm
  }
  const first = await open()
  first.unplayable()
  expect(first).toMatchObject({ localUri: '', isLoading: false })
  expect((await open()).localUri).not.toBe('')
  expect(fetched).toHaveBeenCalledTimes(2)
  await open()
  expect(fetched).toHaveBeenCalledTimes(2)
})
