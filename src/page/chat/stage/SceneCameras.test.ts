import { configure, observable, runInAction } from 'mobx'
import { Animated, Keyboard } from 'react-native'
import { beforeEach, expect, test, vi } from 'vitest'
import { ChatScreenModel } from '../ChatScreenModel'
import { ChatVideoScale } from '../clips/ChatVideoScale'
import { ScreenMeasures } from '../screen/ScreenMeasures'
import { SceneCameras } from './SceneCameras'

const settle = () => new Promise(done => setImmediate(done))

/** The cameras of a phone on which a role is shown. */
function look() {
  const model = new ChatScreenModel()
  const taps = vi.fn()
  const menu = observable({ guide: 'hidden', sceneTapped: taps }, {}, { deep: false })
  const screen = observable({ isVisible: true, composerHeight: 0 }, {}, { deep: false })
  const layout = observable({ windowLayout: { width: 0, height: 0 }, setWindowLayout() {} })
  const composer = observable({ showInputBar: false, keyboardVisible: false })
  const display = observable({ isCgOverlayShown: false, keyboardDisplay: 'expression' as const })
  const clips = { isCgPaused: false, videoScale: new ChatVideoScale() }
  const cameras = new SceneCameras({
    model,
    chat: {
      clips,
      composer,
      display,
      gameplay: { interactionActive: false },
      scene: { stored: { isSeeking: false } },
    },
    measures: new ScreenMeasures({ layout } as never),
    composerRoom: {
      shift: { freedom: new Animated.Value(1) },
      get composerHeight() {
        return screen.composerHeight
      },
    },
    interaction: { down: () => false, move() {}, up() {}, cancelTouch() {}, allPointersUp() {} },
    menu,
    get isVisible() {
      return screen.isVisible
    },
  } as never)
  const hold = (width: number, height: number) => runInAction(() => (layout.windowLayout = { width, height }))
  const meet = (role: number) => runInAction(() => (model.currentRoleId = role))
  /** Drags, and rests before the finger is lifted. */
  const drag = (dx: number, dy = 0) => {
    cameras.hold()
    cameras.follow({ isPinch: false, from: { x: 0, y: 0 }, dx, dy, stretch: 1 })
    cameras.letGo({ x: 0, y: 0 })
  }
  hold(390, 844)
  runInAction(() => model.show('chatting'))
  const end = cameras.start()
  return { screen, display, composer, cameras, menu, taps, hold, meet, drag, end }
}

beforeEach(() => {
  configure({ enforceActions: 'always' })
  vi.stubGlobal('requestAnimationFrame', () => 0)
})

test('each role is found as the user framed it, upright and lying', async () => {
  const { cameras, hold, meet, drag, end } = look()
  meet(1)
  await settle()
  drag(50, 80)
  meet(2)
  await settle()
  expect(cameras.role.framing).toEqual({ pinchScale: 1, panX: 0, panY: 0 })
  drag(-30)
  hold(844, 390)
  await settle()
  expect(cameras.role.framing.panX).toBe(0)
  hold(390, 844)
  await settle()
  expect(cameras.role.framing.panX).toBe(-30)
  end()

  const later = look()
  later.meet(1)
  await settle()
  // The vertical offset isn't stored.
  expect(later.cameras.role.framing).toEqual({ pinchScale: 1, panX: 50, panY: 0 })
  later.end()
})

test('a role is as large as each screen of a folding phone wants, until somebody chooses', async () => {
  const [folded, unfolded] = [
    [844, 390],
    [880, 800],
  ] as const
  const { cameras, hold, meet, drag, end } = look()
  const zoom = () => Number(cameras.role.zoom.toFixed(2))
  hold(...folded)
  meet(1)
  await settle()
  expect(zoom()).toBe(0.46)
  hold(...unfolded)
  expect(zoom()).toBe(0.91)
  drag(5)
  end()

  const later = look()
  later.hold(...folded)
  later.meet(1)
  await settle()
  expect(later.cameras.role.zoom).toBeCloseTo(390 / 844)
  later.end()
})

test('a zoom that was stored for a lower screen is no smaller than this one allows', async () => {
  await new ChatVideoScale().saveRoleGesture(1, 0.46, 0, 0, 'landscape')
  const { cameras, hold, meet, end } = look()
  hold(880, 800)
  meet(1)
  await settle()
  expect(cameras.role.zoom).toBeCloseTo(800 / 880)
  end()
})

test('a role that is passed on the way to another keeps its framing', async () => {
  const { cameras, meet, drag, end } = look()
  meet(1)
  await settle()
  drag(50)
  meet(2)
  meet(1)
  meet(2)
  await settle()
  expect(cameras.role.framing.panX).toBe(0)
  meet(1)
  await settle()
  expect(cameras.role.framing.panX).toBe(50)
  end()
})

test('fingers move the cut-scene once it lies over the role', async () => {
  const { display, cameras, meet, drag, end } = look()
  meet(1)
  await settle()
  runInAction(() => (display.isCgOverlayShown = true))
  drag(40)
  expect([cameras.cg.framing.panX, cameras.role.framing.panX]).toEqual([40, 0])
  runInAction(() => (display.isCgOverlayShown = false))
  drag(40)
  expect([cameras.cg.framing.panX, cameras.role.framing.panX]).toEqual([40, 40])
  end()
})

test('a zoomed cut-scene stays so when a tablet is turned with the keyboard up', async () => {
  const { screen, display, cameras, hold, meet, end } = look()
  meet(1)
  await settle()
  runInAction(() => (display.isCgOverlayShown = true))
  cameras.hold()
  cameras.follow({ isPinch: true, from: { x: 0, y: 0 }, dx: 0, dy: 0, stretch: 1.3 })
  cameras.letGo({ x: 0, y: 0 })
  runInAction(() => (screen.composerHeight = 300))
  for (const [width, height] of [
    [844, 390],
    [390, 844],
  ] as const) {
    hold(width, height)
    await settle()
  }
  expect(cameras.cg.framing.scale).toBe(1.3)
  end()
})

test('a newcomer who is asked to touch the screen has done so, even if the finger slides', async () => {
  const { cameras, menu, taps, meet, drag, end } = look()
  meet(1)
  await settle()
  runInAction(() => (menu.guide = 'shown'))
  drag(40)
  expect([taps.mock.calls.length, cameras.role.framing.panX]).toEqual([1, 0])
  end()
})

test('beside an open composer the first tap only puts the keyboard away', () => {
  const { composer, cameras, taps, end } = look()
  const dismiss = vi.spyOn(Keyboard, 'dismiss').mockImplementation(() => {})
  runInAction(() => Object.assign(composer, { showInputBar: true, keyboardVisible: true }))
  cameras.tapped()
  expect([dismiss.mock.calls.length, taps.mock.calls.length]).toEqual([1, 0])
  runInAction(() => (composer.keyboardVisible = false))
  cameras.tapped()
  expect(taps).toHaveBeenCalledOnce()
  end()
})
