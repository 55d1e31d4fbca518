import { expect, test } from 'vitest'
import { ScreenAlert } from './ScreenAlert'

test('an alert that comes while another one leaves waits for its own answer', () => {
  const alert = new ScreenAlert('ChatPage')
  const answered: string[] = []
  const ask = (name: string) => alert.showAlert({ title: name, onConfirm: () => answered.push(name) })
  ask('Delete?')
  const drawn = alert.shown
  ask('Buy?')
  alert.onAlertConfirm(drawn)
  expect([answered, alert.shown?.title]).toEqual([['Delete?'], 'Buy?'])
})
