import { expect, onTestFinished, test } from 'vitest'
import { EditorStory } from '../../../sandbox/testing/EditorStory'
import { phoneLine } from '../../../sandbox/testing/phoneLine'
import { finishWorks } from '../../../sandbox/works/works'
import { MINUTE, SECOND } from '../../core/time'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import { toastError } from '../../services/Toast'
import { MyVoiceVM } from './MyVoiceVM'

const { Doing, Success } = VoiceStatus

test('the list follows voices that are being made, however it heard of them', async () => {
  const { user, sandbox, pass, toasts } = await EditorStory.begin()
  const order = (id: number) => {
    const voice = { id, title: '', description: '', likeness: 'calm', isFailed: false }
    user.voices = [...(user.voices ?? []), { ...voice, readyAt: Date.now() + MINUTE }]
  }
  order(1)
  const vm = new MyVoiceVM()
  onTestFinished(vm.start())
  const states = () => vm.shown.rows.map(({ status }) => status)
  await pass()
  expect(states()).toEqual([Doing])

  // Failed requests slow down the polling, and show no message.
  finishWorks([user])
  sandbox.trouble.refuse('/api/badge/cloneVoice/list', 500)
  await pass(14 * SECOND)
  expect([states(), toasts]).toEqual([[Doing], []])
  await pass(SECOND)
  expect(states()).toEqual([Success])

  // A voice ordered on another phone appears after a refresh.
  order(2)
  await vm.shown.refresh()
  expect(states()).toEqual([Doing, Success])
  finishWorks([user])
  await pass(5 * SECOND)
  expect(states()).toEqual([Success, Success])

  // Changing the tab reloads the list, too.
  order(3)
  vm.rowSelection.toggleRow(vm.shown.rows[0]!)
  vm.onTab(Doing)
  await pass()
  expect(states()).toEqual([Doing])

  // A marked voice that is finished leaves the tab.
  vm.rowSelection.toggleRow(vm.shown.rows[0]!)
  finishWorks([user])
  order(4)
  await pass(5 * SECOND)
  expect(states()).toEqual([Doing])

  // One that is finished while the user is asked about it is deleted. It leaves the list, even if that can't be reloaded.
  vm.rowSelection.toggleRow(vm.shown.rows[0]!)
  vm.onDel()
  finishWorks([user])
  await pass(5 * SECOND)
  expect(states()).toEqual([])
  sandbox.trouble.refuse('/api/badge/cloneVoice/list', 500)
  vm.alert.onAlertConfirm()
  await pass()
  // Those that were marked, but weren't in sight, stay.
  for (const voices of [vm.voices.rows, user.voices!])
    expect(voices.map(({ id }) => id).sort()).toEqual([1, 2, 3])
})

test('who presses “retry” is told each time that it fails', async () => {
  const { pass, toasts } = await EditorStory.begin()
  phoneLine().lose()
  const vm = new MyVoiceVM()
  onTestFinished(vm.start())
  await pass(4 * SECOND)
  expect(toasts).toHaveLength(1)
  await vm.shown.loadMore(toastError)
  expect(toasts).toHaveLength(2)
})
