import { observable, runInAction } from 'mobx'
import { expect, test } from 'vitest'
import { DisplayId } from './DisplayId'

/** Signs in a user whose login reply lacked the display id. Requests wait until the test answers them. */
function signedIn() {
  const answers: ((user: { displayId?: string }) => void)[] = []
  const session = observable(
    {
      token: 'one',
      user: { userId: 7 } as { userId?: number; displayId?: string },
      isLogin: () => session.token !== '',
      userInfo: () => session.user,
      updateUserInfo(user: object) {
        session.user = user
      },
    },
    {},
    { deep: false },
  )
  const id = new DisplayId(session as never, () => new Promise(resolve => answers.push(resolve)))
  const stop = id.start()
  const answer = async (displayId: string) => {
    answers.shift()!({ displayId })
    await new Promise(resolve => setImmediate(resolve))
  }
  return { session, id, stop, answer, asked: () => answers.length }
}

test('asks once for a missing id, and keeps it with the user', async () => {
  const { session, id, stop, answer, asked } = signedIn()
  await answer('D7')
  expect([id.text, session.user, asked()]).toEqual(['D7', { userId: 7, displayId: 'D7' }, 0])
  stop()
})

test.each([
  ['has signed out', ''],
  ['is somebody else by now', 'two'],
])('an answer for a user who %s is dropped', async (_case, token) => {
  const { session, id, stop, answer } = signedIn()
  runInAction(() => Object.assign(session, { token, user: {} }))
  await answer('D7')
  expect([id.text, session.user]).toEqual(['', {}])
  stop()
})
