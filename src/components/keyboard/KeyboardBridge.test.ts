import { expect, test } from 'vitest'
import { Emitter } from '../../core/Emitter'
import type { KeyboardReport } from '../../native/keyboard'
import { type KeyboardState, KeyboardWatch } from './KeyboardBridge'

/** A host that reports changes only between `startListening` and `stopListening`. */
function openPhone() {
  const events = new Emitter<{ changed: [KeyboardReport] }>()
  const phone = {
    isTelling: false,
    scrollsByItself: true,
    report: (report: KeyboardReport) => phone.isTelling && events.emit('changed', report),
  }
  const keyboard = new KeyboardWatch({
    startListening() {
      phone.isTelling = true
    },
    stopListening() {
      phone.isTelling = false
    },
    getKeyboardState: async () => ({}),
    onChange: listener => events.on('changed', listener),
    setIQKeyboardEnabled(isEnabled) {
      phone.scrollsByItself = isEnabled
    },
  })
  return { phone, keyboard }
}

test('a sheet that closes leaves the screen below it its keyboard', () => {
  const { phone, keyboard } = openPhone()
  const heard: KeyboardState[] = []
  const leave = keyboard.startKeyboardStateListening(state => heard.push(state))
  keyboard.setIQKeyboardEnabled(false)

  const closeSheet = keyboard.startKeyboardStateListening(() => {})
  keyboard.setIQKeyboardEnabled(false)
  closeSheet()
  closeSheet()
  keyboard.setIQKeyboardEnabled(true)

  phone.report({ height: 300 })
  phone.report({})
  expect(heard).toEqual([
    { height: 300, visible: true },
    { height: 0, visible: false },
  ])
  expect(phone.scrollsByItself).toBe(false)

  leave()
  keyboard.setIQKeyboardEnabled(true)
  expect(phone).toMatchObject({ isTelling: false, scrollsByItself: true })
})
