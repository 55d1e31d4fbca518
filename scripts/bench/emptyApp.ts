// A minimal app in the same simulated phone: one empty screen.
import '../../simulator/phone/install'
import { createElement } from 'react'
import { AppRegistry, View } from 'react-native'

AppRegistry.registerComponent('main', () => () => createElement(View, { testID: 'ChatPage' }))
AppRegistry.runApplication('main', {
  initialProps: {},
  rootTag: document.getElementById('root') as never,
})
