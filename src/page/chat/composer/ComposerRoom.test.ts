import { observable, runInAction } from 'mobx'
import { expect, onTestFinished, test } from 'vitest'
import { moveKeyboard } from '../../../../simulator/phone/keyboard'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import { openChat } from '../testing/openChat'
import { ComposerRoom } from './ComposerRoom'
import { inputLift } from './composerLayout'

const cutScene = { bottomBarMode: 'voice', cgVisible: true, cgUrl: 'a film' } as const

/** The open composer over a scene, with the keyboard up. */
async function openRoom({ model = {}, isLandscape = false } = {}) {
  const { chat } = await openChat()
  const measures = observable({ width: 390, height: 844, longSide: 844, isLandscape })
  const room = new ComposerRoom({
    ...chat,
    measures: measures as unknown as ScreenMeasures,
    refreshOrientation() {},
  })
  onTestFinished(room.start())
  runInAction(() => Object.assign(chat.model, model))
  room.openInputBar()
  moveKeyboard(300)
  return { room, chat, full: room.composerHeight }
}

test.each([
  { name: 'it has the whole screen again', model: {}, isStill: false },
  { name: 'it stands still until the cut-scene has come', model: cutScene, isStill: true },
  {
    name: 'a cut-scene that was there all the time has the whole screen again',
    model: { ...cutScene, chatStatus: 'chatting', keyboardDisplay: 'cg' },
    isStill: false,
  },
])('the composer closes over the scene: $name', async ({ model, isStill }) => {
  const { room, full } = await openRoom({ model })
  expect(full).toBeGreaterThan(300)
  room.closeInputBar()
  moveKeyboard(0)
  expect(room.composerHeight).toBe(isStill ? full : 0)
  room.release()
  expect(room.composerHeight).toBe(0)
})

test('a box that grows over the screen leaves the scene alone, whatever the keyboard does', async () => {
  const { room, full } = await openRoom()
  room.setResizing(true)
  moveKeyboard(0)
  expect(room.composerHeight).toBe(full)
  moveKeyboard(300)
  room.setResizing(false)
  expect(room.composerHeight).toBe(full)
})

test('who writes with real keys finds the input box above the home bar', () => {
  expect(inputLift(ChatInputBarMode.TEXT_INPUT, 0)).toBeGreaterThan(safeArea.getInsets().bottom)
})

test('among outfits the whole role is seen, else its face; a lying scene stays as it is', async () => {
  const { room, chat } = await openRoom()
  expect(room.compactLayout).toMatchObject({ stand: 'top', side: 585 })
  chat.composer.setChatInputBarMode('clothingPannel')
  moveKeyboard(0)
  const { top, bottom, side, stand } = room.compactLayout!
  expect([top + side + bottom, stand]).toEqual([844, 'bottom'])
  expect((await openRoom({ isLandscape: true })).room.compactLayout).toBeUndefined()
})

test('who chose the cut-scene finds the way back to the role, also after turning the phone', async () => {
  const { chat } = await openRoom({ model: { cgUrl: 'a film', chatStatus: 'chatting' } })
  chat.clips.selectHomeDisplay('cg')
  chat.composer.showVoiceBottomBar()
  expect(chat.model.canSwitchKeyboardDisplay).toBe(true)
  chat.clips.selectHomeDisplay('expression')
  expect(chat.model.canSwitchKeyboardDisplay).toBe(false)
})
