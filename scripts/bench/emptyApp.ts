// A minimal app in the same simulated phone: one empty screen.
import '../../simulator/phone/install'
import { createElement } from 'react'
import { AppRegistry, View } from 'react-native'

const scene = createElement(View, { testID: 'scene', style: { width: 1, height: 1 } })
AppRegistry.registerComponent('main', () => () => createElement(View, { testID: 'ChatPage' }, scene))
AppRegistry.runApplication('main', {
  initialProps: {},
  rootTag: document.getElementById('root') as never,
})
