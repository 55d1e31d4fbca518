import { expect, test, vi } from 'vitest'

const statusBar = vi.hoisted(() => ({ HEIGHT: 0 }))

vi.mock('./platform', () => ({ OS: 'android', isAndroid: true, isIOS: false }))
vi.mock('react-native', async original => ({
  ...(await original<object>()),
  StatusBar: { currentHeight: 0 },
  TurboModuleRegistry: { get: () => ({ getConstants: () => ({ ...statusBar }) }) },
}))

test('on Android a status bar that wasn’t laid out at the start gets its real height later', async () => {
  const { safeArea }: typeof import('./safeArea') = await import(`${import.meta.dirname}/safeArea.ts?phone`)
  expect(safeArea.getInsets().top).toBe(24)
  statusBar.HEIGHT = 40
  expect(safeArea.getInsets().top).toBe(40)
  // Hidden, as in a film: screens beneath keep their place.
  statusBar.HEIGHT = 0
  expect(safeArea.getInsets().top).toBe(40)
})
