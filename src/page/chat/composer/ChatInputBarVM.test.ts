import { observable, runInAction } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { keyboardHeight, moveKeyboard } from '../../../../simulator/phone/keyboard'
import { localPhotos } from '../../../native/pictures/localPhotos'
import { photoPicker } from '../../../native/pictures/photoPicker'
import type { ScreenMeasures } from '../screen/ScreenMeasures'
import { openChat, passTime } from '../testing/openChat'
import { ChatInputBarVM } from './ChatInputBarVM'
import { ComposerRoom } from './ComposerRoom'

/** The home screen with its composer open. The keyboard follows the field's focus, after `lag` milliseconds. */
async function openComposer(lag = 0) {
  const home = await openChat()
  const { chat } = home
  const measures = observable({
    width: 390,
    height: 844,
    longSide: 844,
    isLandscape: false,
    canTurnWithKeyboard: false,
  }) as ScreenMeasures
  const room = new ComposerRoom({ chat, composer: chat.composer, measures, refreshOrientation() {} } as never)
  onTestFinished(room.start())
  room.openInputBar()
  const bar = new ChatInputBarVM({ chat, composerRoom: room, measures } as never)
  let caret = 0
  let isFocused = false
  const move = (height: number) => {
    if (lag) setTimeout(() => moveKeyboard(height), lag)
    else moveKeyboard(height)
  }
  const hideKeyboard = () => {
    isFocused = false
    move(0)
  }
  bar.setField({
    focus() {
      if (isFocused) return
      isFocused = true
      move(300)
      bar.focused()
    },
    blur: hideKeyboard,
    getCaret: () => caret,
    setText(_text, position) {
      caret = position
    },
  })
  onTestFinished(bar.start())
  bar.focus()
  return {
    ...home,
    chat,
    bar,
    measures,
    /** The system or the user closes the keyboard. */
    hideKeyboard,
    type(text: string) {
      chat.composer.setInputText(text)
      caret = text.length
    },
  }
}

test('a panel takes the place of the keyboard, and stays until that is back', async () => {
  const { bar, chat } = await openComposer()
  expect(bar.keyboard.height).toBe(300)
  bar.toggle('albumPanel')
  await passTime(1000)
  expect(chat.composer).toMatchObject({
    showInputBar: true,
    chatInputBarMode: 'albumPanel',
    keyboardHeight: 0,
  })
  bar.toggle('albumPanel')
  expect(chat.composer).toMatchObject({ chatInputBarMode: 'albumPanel', keyboardHeight: 300 })
  // A second panel is opened before the first has closed.
  await passTime(200)
  bar.toggle('clothingPannel')
  await passTime(1000)
  expect(chat.composer).toMatchObject({ chatInputBarMode: 'clothingPannel', keyboardHeight: 0 })
})

test('a panel that is opened before the keyboard is there stays', async () => {
  const { bar, chat } = await openComposer(300)
  await passTime(100)
  bar.toggle('clothingPannel')
  await passTime(1000)
  expect(chat.composer).toMatchObject({ showInputBar: true, chatInputBarMode: 'clothingPannel' })
  bar.toggle('clothingPannel')
  await passTime(100)
  bar.toggle('albumPanel')
  await passTime(1000)
  expect(chat.composer).toMatchObject({ showInputBar: true, chatInputBarMode: 'albumPanel' })
})

test('the keyboard comes anew with a larger box, but not over a panel that is opened meanwhile', async () => {
  const { bar, chat } = await openComposer()
  bar.toggleFull()
  await passTime(30)
  expect(keyboardHeight).toBe(0)
  await passTime(1000)
  expect([bar.isFull, keyboardHeight]).toEqual([true, 300])
  bar.toggleFull()
  bar.toggle('replySuggestionPanel')
  await passTime(1000)
  expect([chat.composer.chatInputBarMode, keyboardHeight]).toEqual(['replySuggestionPanel', 0])
})

test('a panel opens right after a message was sent, and is gone when the user puts the keyboard over it away', async () => {
  const { bar, chat, hideKeyboard, type } = await openComposer()
  type('hello')
  bar.submit()
  await passTime(500)
  bar.toggle('albumPanel')
  await passTime(1000)
  expect(chat.composer).toMatchObject({ chatInputBarMode: 'albumPanel', keyboardHeight: 0 })
  bar.toggle('albumPanel')
  await passTime(100)
  hideKeyboard()
  expect(chat.composer.showInputBar).toBe(false)
})

test.each([
  { name: 'the user has finished', open: false },
  { name: 'a message has just been sent', before: 'send', open: true, keyboard: 300 },
  { name: 'the user goes back as soon as it is sent', before: 'send', after: 350, open: false },
  { name: 'the field fills the screen', before: 'grow', open: true, keyboard: 0 },
  { name: 'the phone can turn, and nobody turned it', canTurn: true, open: false },
  { name: 'the phone was turned', canTurn: true, turns: true, open: true, keyboard: 300 },
])('the keyboard goes: $name', async ({ before, after = 0, canTurn = false, turns, open, keyboard = 0 }) => {
  const { bar, chat, measures, hideKeyboard, type } = await openComposer()
  runInAction(() => Object.assign(measures, { canTurnWithKeyboard: canTurn }))
  type('a draft')
  if (before === 'grow') {
    bar.toggleFull()
    await passTime(1000)
  }
  if (before === 'send') bar.submit()
  await passTime(after)
  hideKeyboard()
  if (turns) runInAction(() => Object.assign(measures, { isLandscape: true }))
  await passTime(340)
  if (canTurn) expect(chat.composer.showInputBar).toBe(true)
  await passTime(20)
  expect(chat.composer).toMatchObject({ showInputBar: open, keyboardHeight: keyboard })
  if (before !== 'send') expect(chat.composer.inputText).toBe('a draft')
})

test('words give way to a long draft a minute after they were heard, a text that failed doesn’t', async () => {
  const { bar, chat, server } = await openComposer()
  bar.setTextHeight(20)
  expect(bar.isReplyInTheWay).toBe(false)
  bar.setTextHeight(200)
  server.say(
    { type: 'tts', state: 'start' },
    { type: 'tts', state: 'sentence_start', audioTextType: 'text', text: 'Hi.' },
    { type: 'tts', state: 'stop' },
    { type: 'reply', state: 'end' },
  )
  await passTime(50_000)
  expect(bar.isReplyInTheWay).toBe(false)
  await passTime(30_000)
  expect(bar.isReplyInTheWay).toBe(true)
  runInAction(() => (chat.turn.sendFailed = true))
  expect(bar.isReplyInTheWay).toBe(false)
})

test.each(['你好', 'ok'])('sent words stay while an input method composes the next ones: %s', async said => {
  const { bar, chat, server } = await openComposer()
  const check = Promise.withResolvers<unknown>()
  server.answers.checkVisitorContentModeration = () => check.promise
  bar.typed(said)
  bar.submit()
  await passTime(500)
  bar.typed(`${said}ch`)
  check.resolve({ safe: true })
  await passTime()
  expect([bar.fieldText, chat.composer.inputText]).toEqual([`${said}ch`, 'ch'])
  await passTime(1500)
  bar.typed(`${said}吃饭了吗`)
  await passTime(1500)
  expect([bar.fieldText, chat.composer.inputText]).toEqual([`${said}吃饭了吗`, '吃饭了吗'])
  await passTime(500)
  expect(bar.fieldText).toBe('吃饭了吗')
  bar.submit()
  await passTime()
  expect([bar.fieldText, server.lastWords]).toEqual(['', '吃饭了吗'])
})

test('brackets go where the caret was, an answer can be changed first, and blanks are not sent', async () => {
  const { bar, chat, server, type } = await openComposer()
  type('hello')
  bar.wrapParens(2)
  expect([chat.composer.inputText, bar.getCaret()]).toEqual(['he()llo', 3])
  bar.toggle('replySuggestionPanel')
  bar.editSuggestion('Why?')
  await passTime(1000)
  expect(chat.composer).toMatchObject({
    inputText: 'Why?',
    chatInputBarMode: 'textInput',
    keyboardHeight: 300,
  })
  type('  ')
  bar.submit()
  await passTime()
  expect(server.sent('device_text')).toEqual([])
  expect(chat.composer.showInputBar).toBe(true)
})

test.each([
  { isSafe: true, stays: 'yes\nwait\nno' },
  { isSafe: false, stays: 'haha\nyes\nwait\nno' },
])(
  'short messages, sent faster than the first is checked, stay apart: $isSafe',
  async ({ isSafe, stays }) => {
    const { bar, chat, server, type } = await openComposer()
    const check = Promise.withResolvers<unknown>()
    server.answers.checkVisitorContentModeration = () => check.promise
    for (const word of ['haha', 'yes', 'wait']) {
      type(chat.composer.inputText + word)
      bar.submit()
      // An impatient finger
      bar.submit()
    }
    expect(bar.getCaret()).toBe(chat.composer.inputText.length)
    type(`${chat.composer.inputText}no`)
    check.resolve({ safe: isSafe })
    await passTime()
    expect(chat.composer.inputText).toBe(stays)
    expect(server.sent('device_text')).toHaveLength(isSafe ? 1 : 0)
  },
)

test('a suggestion is sent beside the draft, and the keyboard comes back', async () => {
  const { bar, chat, server, type } = await openComposer()
  type('not yet')
  bar.toggle('replySuggestionPanel')
  await bar.sendSuggestion('Yes.')
  await passTime(1000)
  expect(server.sent('device_text')).toMatchObject([{ text: 'Yes.' }])
  expect(chat.composer).toMatchObject({ inputText: 'not yet', keyboardHeight: 300 })
  // Suggestions aren't available while the role is answering.
  bar.toggle('replySuggestionPanel')
  expect(bar.panel).toBeUndefined()
})

test('a photo is kept though the phone was turned to take it; the system’s album needs no access to all photos', async () => {
  const { bar, chat } = await openComposer()
  const photo = { path: '/photo.jpg', width: 900, height: 1600 }
  bar.toggle('albumPanel')
  vi.spyOn(localPhotos, 'ensureChatAlbumPermission').mockResolvedValue(false)
  vi.spyOn(photoPicker, 'openLibrary').mockResolvedValue(photo)
  await bar.photoPick.pickPhoto('album')
  await passTime(1000)
  expect(chat.photoTurn.selectedChatPhoto).toEqual(photo)
  expect(chat.composer.keyboardHeight).toBe(300)
  chat.photoTurn.clearChatPhoto()
  bar.toggle('albumPanel')
  vi.spyOn(photoPicker, 'openCamera').mockImplementation(async () => {
    bar.close()
    return photo
  })
  await bar.photoPick.pickPhoto('camera')
  await passTime(1000)
  expect(chat.photoTurn.selectedChatPhoto).toEqual(photo)
  expect(chat.composer).toMatchObject({ showInputBar: false, keyboardHeight: 0 })
})

test('an album that a dialog has closed without a word can be opened again', async () => {
  const { bar, chat } = await openComposer()
  const open = vi.spyOn(photoPicker, 'openLibrary').mockReturnValue(new Promise(() => {}))
  void bar.photoPick.pickPhoto('album')
  void bar.photoPick.pickPhoto('album')
  await passTime(5000)
  const photo = { path: '/photo.jpg', width: 900, height: 1600 }
  open.mockResolvedValue(photo)
  await bar.photoPick.pickPhoto('album')
  expect(open).toHaveBeenCalledTimes(2)
  expect(chat.photoTurn.selectedChatPhoto).toEqual(photo)
})
