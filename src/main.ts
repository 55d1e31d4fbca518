import { createElement } from 'react'
import { AppRegistry, View } from 'react-native'
import { Colors } from './look/Colors'

AppRegistry.registerComponent(
  'main',
  () => () => createElement(View, { style: { flex: 1, backgroundColor: Colors.title } }),
)
