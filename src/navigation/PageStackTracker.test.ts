import { expect, test } from 'vitest'
import { PageStack } from './PageStackTracker'

const isDialog = (name: string) => name === 'Dialog'

test('knows what is on top, what was there before, and the newest component of a page', () => {
  const pages = new PageStack()
  const show = (id: string, name: string) => pages.newPageDidAppear(id, name)
  show('1', 'Home')
  show('2', 'Role')
  show('3', 'Shop')
  show('4', 'Role')
  expect(pages.getComponentId('Role')).toBe('4')
  show('5', 'Dialog')
  expect(pages.getPrePageName(isDialog)).toBe('Role')
  // After the dialog has closed: it was visible before, but isn't a page.
  show('4', 'Role')
  expect(pages.getPrePageName(isDialog)).toBe('Shop')
  expect(pages.getComponentId('Dialog')).toBeUndefined()
  show('2', 'Role')
  expect([pages.getTopPageName(), pages.getComponentId('Role'), pages.getComponentId('Shop')]).toEqual([
    'Role',
    '2',
    undefined,
  ])
})
