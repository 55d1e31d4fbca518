import { expect, onTestFinished, test } from 'vitest'
import { moveKeyboard } from '../../../../simulator/phone/keyboard'
import { safeArea } from '../../../native/safeArea'
import { ChatInputBarMode } from '../ChatConstants'
import { getReplyHeight } from '../replyView/MessageView'
import { openChat } from '../testing/openChat'
import { ComposerRoom } from './ComposerRoom'
import { compactMediaLayout, inputLift } from './composerLayout'
import { clipPlace } from './SceneShift'

/** The open composer over a scene, with the keyboard open. */
async function openRoom(width = 390, height = 844) {
  const { chat } = await openChat()
  const measures = { width, height, longSide: Math.max(width, height), isLandscape: width > height }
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

test('among outfits the whole role is seen, else its face', async () => {
  const { room, chat } = await openRoom()
  expect(room.compactLayout).toMatchObject({ stand: 'top', side: 585 })
  chat.composer.setChatInputBarMode('clothingPannel')
  moveKeyboard(0)
  const { top, bottom, side, stand } = room.compactLayout!
  expect([top + side + bottom, stand]).toEqual([844, 'bottom'])
})

test('who writes on a tablet on its side sees her eyes, too', async () => {
  const [width, height] = [860, 600]
  const { room, full } = await openRoom(width, height)
  const { y, scale } = clipPlace(room)
  // Without the composer she hangs from the upper edge.
  const eyes = width / 2 + y + (0.505 - 0.5) * width * scale
  expect(eyes).toBeGreaterThan(0)
  expect(eyes).toBeLessThan(height - full)
})

test.each([
  ['a usual phone, where she hangs from the status bar', 390, 844, 47, 300, { top: 47, side: 585 }],
  ['an iPhone with a home button', 375, 667, 20, 260, {}],
  ['a low Android phone with keys', 360, 640, 32, 300, {}],
  ['the smallest phone', 320, 568, 20, 260, {}],
])('her words leave her eyes free: %s', (_phone, width, height, top, keyboardHeight, expected) => {
  const mode = ChatInputBarMode.TEXT_INPUT
  const place = compactMediaLayout({ width, height, top, keyboardHeight, mode, extraBottom: 0 })
  expect(place).toMatchObject(expected)
  const words = height - place.bottom - getReplyHeight(2)
  // The fox: her ears begin at 0.19 of the clip, her eyes end at 0.505.
  expect(place.top + 0.505 * place.side).toBeLessThanOrEqual(words)
  expect(place.top + 0.19 * place.side).toBeGreaterThanOrEqual(top)
})
