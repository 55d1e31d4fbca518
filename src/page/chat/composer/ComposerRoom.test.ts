import { observable } from 'mobx'
import { expect, onTestFinished, test } from 'vitest'
import { moveKeyboard } from '../../../../simulator/phone/keyboard'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import { openChat } from '../testing/openChat'
import { ComposerRoom } from './ComposerRoom'
import { inputLift } from './composerLayout'

/** The open composer over a scene, with the keyboard open. */
async function openRoom({ isLandscape = false } = {}) {
  const { chat } = await openChat()
  const measures = observable({ width: 390, height: 844, longSide: 844, isLandscape })
  const room = new ComposerRoom({
    chat,
    composer: chat.composer,
    measures,
    refreshOrientation() {},
  } as never)
  onTestFinished(room.start())
  room.openInputBar()
  moveKeyboard(300)
  return { room, chat, full: room.composerHeight }
}

test('with the composer closed the scene has the whole screen again', async () => {
  const { room, full } = await openRoom()
  expect(full).toBeGreaterThan(300)
  room.closeInputBar()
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
