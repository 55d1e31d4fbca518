import { beforeAll, expect, test, vi } from 'vitest'
import { EventTracker } from '../analytics/EventTracker'
import { storage } from '../native/files/storage'
import { orientation } from '../native/orientation'
import { appStack } from './appStack'
import { followScreens } from './followScreens'
import { PageRegistrar } from './PageRegistrar'
import { Router } from './Router'
import type { PageOptions } from './toolkit/PageOptions'

const screen = (options: PageOptions = {}) => {
  const drawn = Object.assign(() => null, { options })
  return () => drawn
}

beforeAll(() => {
  PageRegistrar.register(
    { Page: screen(), SilentPage: screen({ disableAutoPageEvent: true }) },
    { Dialog: screen(), ModalPage: screen({ disableSetCurComId: false }) },
  )
  followScreens()
})

let shown = ''
function appears(componentName: string, passProps?: object) {
  appStack.events.emit('disappeared', { componentId: shown, componentName: shown })
  shown = componentName
  appStack.events.emit('appeared', { componentId: shown, componentName, passProps })
}

test.each([
  ['a screen', 'Page', { isReported: true, opensOthers: true }],
  ['a screen that reports itself', 'SilentPage', { isReported: false, opensOthers: true }],
  ['a dialog', 'Dialog', { isReported: false, opensOthers: false }],
  ['a modal with screens of its own', 'ModalPage', { isReported: false, opensOthers: true }],
])('%s comes into view', async (_case, name, { isReported, opensOthers }) => {
  const report = vi.spyOn(EventTracker, 'pageEvent').mockImplementation(() => {})
  const openFrom = vi.spyOn(Router, 'setCurrentNavigator')
  await PageRegistrar.load(name)
  appears(name)
  expect(report).toHaveBeenCalledTimes(Number(isReported))
  expect(openFrom).toHaveBeenCalledTimes(Number(opensOthers))
})

test('a dialog over a lying home screen doesn’t turn the phone upright', () => {
  appears('ChatPage')
  const lock = vi.spyOn(orientation, 'lockToPortrait')
  appears('Dialog')
  expect(lock).not.toHaveBeenCalled()
  appears('Page')
  expect(lock).toHaveBeenCalled()
})

test('the newest campaign that a screen names is kept for the login', async () => {
  for (const planChannel of ['spring', 'summer', '', 7]) appears('Page', { planChannel })
  expect(await storage.getItem('login_plan_Channel')).toBe('summer')
})
