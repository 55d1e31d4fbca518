import { expect, test } from 'vitest'
import type { Answers } from '../../../services/roles/form/answers'
import type { RoleForm, RoleFormField } from '../../../services/roles/form/RoleForm'
import { stepsOf } from './batchAnswers'

test.each<[string, Partial<RoleFormField>, Answers, unknown]>([
  ['as the form has it', { value: 1 }, {}, 1],
  ['off', {}, {}, 0],
  ['as it was answered', { value: 1 }, { shared: 0 }, 0],
])('a switch that may be left alone is sent %s', (_case, field, answers, sent) => {
  const publishSettings = [{ fields: [{ key: 'shared', type: 'toogle' as const, ...field }] }]
  const form = {
    characterAppearance: [],
    characterProfile: [],
    dialogueStyle: [],
    publishSettings,
  } as unknown as RoleForm
  expect(stepsOf({ form, prices: {} as never, voice: '' }, answers).publishSettings).toEqual({ shared: sent })
})
