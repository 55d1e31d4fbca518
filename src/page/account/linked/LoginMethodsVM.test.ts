import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { phoneLine } from '../../../../sandbox/testing/phoneLine'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { appEvents } from '../../../core/AppEvents'
import { SECOND } from '../../../core/time'
import { LoginMethodsVM } from './LoginMethodsVM'

test('a linked account shows as one although the user’s record is refused, which the next return loads', async () => {
  const { sandbox, told } = await signedIn({
    email: 'ada@home.example',
    linked: { google: 'ada@example.com' },
  })
  sandbox.trouble.refuse('/api/user/getUserInfo', 500, 'Not now')
  const page = new LoginMethodsVM()
  onTestFinished(page.start())
  await vi.waitFor(() => expect(page).toMatchObject({ loading: false, connected: { google: true } }))
  expect([page.email, told.mock.calls]).toMatchObject([undefined, [[{ message: 'Not now' }]]])
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await vi.waitFor(() => expect(page.email).toBe('ada@home.example'))
})

test('who comes back to the page offline, or opens it again, reads what was there, and no error', async () => {
  const story = await EditorStory.begin()
  Object.assign(story.user, { email: 'ada@home.example', linked: { google: 'ada@example.com' } })
  const page = new LoginMethodsVM()
  onTestFinished(page.start())
  await story.pass(SECOND)
  phoneLine().lose()
  page.reappeared()
  await story.pass(10 * SECOND)
  expect([page.email, new LoginMethodsVM().email, story.toasts]).toEqual([
    'ada@home.example',
    'ada@home.example',
    [],
  ])
})
