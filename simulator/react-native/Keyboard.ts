import type { KeyboardEvent, KeyboardEventName } from 'react-native'
import { Emitter } from '../../src/core/Emitter'
import { isAndroid } from '../phone/address'
import { dismissKeyboard, KEYBOARD_TIME, keyboardEvents } from '../phone/keyboard'
import Dimensions from './Dimensions'

const events = new Emitter<Record<KeyboardEventName, [KeyboardEvent]>>()

let shown: KeyboardEvent['endCoordinates'] | undefined

function announce(height: number, names: KeyboardEventName[]) {
  const window = Dimensions.get('window')
  const endCoordinates = { screenX: 0, screenY: window.height - height, width: window.width, height }
  shown = height ? endCoordinates : undefined
  const event = { duration: KEYBOARD_TIME, easing: 'keyboard', endCoordinates } as KeyboardEvent
  for (const name of names) events.emit(name, event)
}

// Android fires only the "did" events, iOS the "will" events, too.
keyboardEvents.on('moves', height => {
  if (!isAndroid)
    announce(height, ['keyboardWillChangeFrame', height ? 'keyboardWillShow' : 'keyboardWillHide'])
})
keyboardEvents.on('moved', height =>
  announce(height, [
    ...(!isAndroid ? (['keyboardDidChangeFrame'] as const) : []),
    height ? 'keyboardDidShow' : 'keyboardDidHide',
  ]),
)

export default {
  isVisible: () => shown !== undefined,
  metrics: () => shown,
  dismiss: () => void dismissKeyboard(),
  addListener: (name: KeyboardEventName, listener: (event: KeyboardEvent) => void) => ({
    remove: events.on(name, listener),
  }),
  removeAllListeners() {},
  scheduleLayoutAnimation() {},
}
