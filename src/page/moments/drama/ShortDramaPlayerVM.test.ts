import { configure } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { ShortDramaPlayerVM } from './ShortDramaPlayerVM'

configure({ enforceActions: 'always' })
beforeEach(() => void vi.useFakeTimers())

function watch() {
  const host = { seek: vi.fn(), leave: vi.fn() }
  const deleteMomentParams = { roleId: '1', libraryId: 7, momentType: 2 }
  const player = new ShortDramaPlayerVM({ url: 'https://films/a.mp4', deleteMomentParams }, host)
  player.loaded({ duration: 60, width: 16, height: 9 })
  return { ...host, player }
}

test('two taps play or pause, one hides what isn’t the film', () => {
  const { player } = watch()
  player.tapped()
  vi.advanceTimersByTime(200)
  player.tapped()
  vi.advanceTimersByTime(1000)
  expect(player).toMatchObject({ paused: true, areControlsShown: true })
  player.tapped()
  vi.advanceTimersByTime(300)
  expect(player).toMatchObject({ paused: true, areControlsShown: false })
})

test.each([false, true])('a film that was taken elsewhere goes on as it was, paused: %s', wasPaused => {
  const { player, seek } = watch()
  if (wasPaused) player.pause()
  player.beginSeeking()
  player.slide(30)
  // A late progress event from before the seek.
  player.progressed(3)
  expect(player).toMatchObject({ time: 30, paused: true, hasSound: !wasPaused })
  player.endSeeking(42)
  expect(player).toMatchObject({ time: 42, paused: wasPaused })
  expect(seek.mock.calls).toEqual([[42]])
})

test('a film whose headphones are unplugged during a drag lets the role speak, and stays paused', () => {
  const { player } = watch()
  player.beginSeeking()
  expect(player.hasSound).toBe(true)
  player.pause()
  expect(player.hasSound).toBe(false)
  player.endSeeking(42)
  expect(player.paused).toBe(true)
})

test('a film that stands at its end begins anew', () => {
  const { player, seek } = watch()
  player.progressed(60)
  player.pause()
  player.togglePlayback()
  expect(player).toMatchObject({ time: 0, paused: false })
  expect(seek.mock.calls).toEqual([[0]])
})

test('a film that fails during a seek counts as paused, and can be left; a retry plays it from the start', () => {
  const { player } = watch()
  player.tapped()
  vi.advanceTimersByTime(300)
  player.beginSeeking()
  player.slide(30)
  player.failed()
  expect(player).toMatchObject({ paused: true, areControlsShown: true })
  player.retry()
  player.progressed(3)
  expect(player).toMatchObject({ time: 3, paused: false })
})

test('a drama that couldn’t be deleted stays on the screen', async () => {
  const { player, leave } = watch()
  const deleted = vi.fn()
  appEvents.on('MOMENT_DELETED', deleted)
  const post = vi.spyOn(ApiClient, 'query').mockRejectedValueOnce(new NoAnswer({ code: 500 }))
  const confirm = async () => {
    player.act('delete')
    player.alert.shown?.onConfirm?.()
    await vi.advanceTimersByTimeAsync(0)
  }
  await confirm()
  expect([leave, deleted].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
  post.mockResolvedValueOnce({ code: 0 })
  await confirm()
  expect(deleted.mock.calls).toEqual([[{ roleId: '1', libraryId: 7, momentType: 2 }]])
  expect(leave).toHaveBeenCalledOnce()
})
