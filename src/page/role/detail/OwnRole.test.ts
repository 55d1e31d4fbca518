import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { dressedRole } from '../../../../sandbox/testing/madeRole'
import { SECOND } from '../../../core/time'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { OperatorSource } from '../../../services/roles/RoleCreateEnums'
import { RoleDetailNewVM } from './RoleDetailNewVM'

test.each([
  ['edited', 'onEdit', OperatorSource.Edit],
  ['copied', 'onCopy', OperatorSource.Copy],
] as const)(
  'a published role that is %s opens with its new draft, though a server is behind',
  async (_case, press, source) => {
    const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const story = await EditorStory.begin()
    const role = { ...dressedRole(), quick: { portrait: '/storage/bees.jpg', answers: { name: 'Juniper' } } }
    story.user.works = [role]
    const page = new RoleDetailNewVM({ characterNo: role.characterNo, roleId: role.id }, () => {})
    onTestFinished(page.start())
    await story.pass(SECOND)
    const { records, trouble } = story.sandbox
    trouble.habits = ['behind']
    records.changed()
    await story.pass(SECOND)
    void page.own[press]()
    await story.pass()
    page.alert.onAlertConfirm()
    for (let waited = 0; waited < 20 && !opened.mock.calls.length; waited++) await story.pass(SECOND / 10)
    const { model } = await story.open(opened.mock.lastCall![1] as Screens['RoleCreatePage'])
    expect([model.status, model.operatorSource]).toEqual(['ready', source])
  },
)
