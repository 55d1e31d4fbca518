import { observable, runInAction } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { DAY } from '../../core/time'
import { DraftStore } from './DraftStore'

beforeEach(() => void vi.useFakeTimers())

/** Starts the app with a signed-in user. */
async function start(id = () => '7') {
  const words = new DraftStore({ isLogin: () => id() !== '', id })
  await words.restore()
  return {
    words,
    /** Opens a form. An empty text counts as nothing unsaved. */
    open(name: string, isReady = true) {
      const form = observable({ text: '', isReady })
      const close = words.guard({
        name: () => name,
        isReady: () => form.isReady,
        read: () => form.text || undefined,
        write: (text: string) => Object.assign(form, { text }),
      })
      return Object.assign(form, { close })
    },
  }
}

test('what was saved after people came back doesn’t come again, whatever ends the app', async () => {
  const first = await start()
  const letter = first.open('letter')
  letter.text = 'Dear'
  await first.words.persist()
  await first.words.resume()
  letter.text = ''
  expect((await start()).open('letter').text).toBe('')
})

test('while the app is out of sight, what is saved no longer waits, and what a form finds still does', async () => {
  const change = (work: () => void) => {
    runInAction(work)
    return vi.advanceTimersByTimeAsync(0)
  }
  const first = await start()
  const letter = first.open('letter')
  first.open('diary').text = 'Today'
  letter.text = 'Dear'
  await first.words.persist()
  await change(() => {
    letter.text = ''
  })
  const second = await start()
  const diary = second.open('diary', false)
  await second.words.persist()
  await change(() => {
    diary.isReady = true
  })
  const third = await start()
  expect([third.open('letter').text, third.open('diary').text]).toEqual(['', 'Today'])
})

test('an iPhone that says “active” while the app still starts costs no words', async () => {
  const first = await start()
  first.open('letter').text = 'Dear'
  await first.words.persist()
  await new DraftStore({ isLogin: () => true, id: () => '7' }).resume()
  expect((await start()).open('letter').text).toBe('Dear')
})

test('words wait until their own form is opened, and a month at most', async () => {
  const first = await start()
  first.open('letter').text = 'Dear'
  await first.words.persist()
  vi.setSystemTime(Date.now() + 20 * DAY)
  const second = await start()
  second.open('diary').text = 'Today'
  await second.words.persist()
  vi.setSystemTime(Date.now() + 7 * DAY)
  const third = await start()
  expect([third.open('letter').text, third.open('diary').text]).toEqual(['Dear', 'Today'])
  // Both drafts were restored but not saved.
  await third.words.persist()
  vi.setSystemTime(Date.now() + 30 * DAY)
  expect((await start()).open('letter').text).toBe('')
})

test('who signs out while the app is out of sight leaves no words to the next user', async () => {
  let user = '7'
  const { words, open } = await start(() => user)
  const letter = open('letter')
  letter.text = 'Dear'
  await words.persist()
  user = ''
  words.clear()
  // The screens close last.
  letter.close()
  user = '8'
  await words.resume()
  expect(open('letter').text).toBe('')
})
