import './simulator/phone/install'
import { drawApp } from './simulator/phone/activity'
import { address } from './simulator/phone/address'

if (__DEV__) require('./simulator/developing/changes')

// `?kit` shows every control by itself, without the app.
if (address.has('kit')) void import('./simulator/kit').then(drawApp)
else {
  require('./src/main')
  drawApp()
}
