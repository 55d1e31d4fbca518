import { registerRootComponent } from 'expo'
import { createElement } from 'react'
import { View } from 'react-native'
import { Colors } from './look/Colors'

registerRootComponent(() => createElement(View, { style: { flex: 1, backgroundColor: Colors.title } }))
