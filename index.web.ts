import './simulator/phone/install'
import { AppRegistry } from 'react-native'
import { address } from './simulator/phone/address'

if (__DEV__) require('./simulator/developing/changes')

const run = () =>
  AppRegistry.runApplication('main', {
    initialProps: {},
    rootTag: document.getElementById('root') as never,
  })

// `?kit` shows every control by itself, without the app.
if (address.has('kit')) import('./simulator/kit').then(run)
else {
  require('./src/main')
  run()
}
