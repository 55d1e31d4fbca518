import { expect, test, vi } from 'vitest'
import { EditorStory } from '../../../sandbox/testing/EditorStory'
import { phoneLine } from '../../../sandbox/testing/phoneLine'
import { SECOND } from '../../core/time'
import { photoPicker } from '../../native/pictures/photoPicker'
import { Studio } from '../../page/creations/Studio'
import { endSession } from '../account/endSession'
import { NoAnswer } from './ApiResponse'
import { checkOutcome } from './checkOutcome'

/** Path of the request, what the user does, and how many times the servers have done it. */
type Deed = [string, () => Promise<boolean>, () => number]

const deeds: Record<string, (story: EditorStory) => Promise<Deed>> = {
  async 'a sign-out'({ sandbox }) {
    const ended = vi.spyOn(sandbox.records, 'endSession')
    const leave = () => endSession('/api/user/logout', { isEndEnough: true })
    return ['/api/user/logout', leave, () => ended.mock.calls.length]
  },
  async 'a new portrait'(story) {
    vi.spyOn(photoPicker, 'openLibrary').mockResolvedValue(await story.picture('me'))
    const studio = new Studio({} as never, {} as never)
    return ['/api/user/saveUserPhoto', studio.onAddUserPhoto, () => story.user.photos.length]
  },
}

test.each(Object.entries(deeds))(
  '%s succeeds once, though its answer is lost with the line',
  async (_name, begin) => {
    const story = await EditorStory.begin()
    const [path, act, count] = await begin(story)
    const { restore, breakAt } = phoneLine()
    // The server needs longer than the line is gone.
    breakAt(path, 2 * SECOND)
    const done = act()
    await story.pass(SECOND)
    restore()
    await story.pass(4 * SECOND)
    expect([await done, count(), story.toasts]).toEqual([true, 1, []])
  },
)

test('what was sent offline is told at once, what was lost after five seconds and as many questions', async () => {
  const story = await EditorStory.begin()
  const ask = vi.fn(() => Promise.reject(new NoAnswer()))
  await expect(checkOutcome(new NoAnswer(undefined, { loss: 'offline' }), ask)).rejects.toThrow(NoAnswer)
  expect(ask).toHaveBeenCalledTimes(1)
  const told = vi.fn()
  void checkOutcome(new NoAnswer(), ask).catch(told)
  await story.pass(4.9 * SECOND)
  expect(told).not.toHaveBeenCalled()
  await story.pass(SECOND / 2)
  expect(told).toHaveBeenCalled()
  expect(ask).toHaveBeenCalledTimes(1 + 5)
})
