import './simulator/phone/install'
import './src/main'
import { AppRegistry } from 'react-native'

AppRegistry.runApplication('main', { initialProps: {}, rootTag: document.getElementById('root') as never })
