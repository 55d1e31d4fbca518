import { expect, test } from 'vitest'
import { Refusal } from '../../../services/requests/ApiResponse'
import { IdentityCardForm } from './IdentityCardForm'

const refusal = (code: number | string, riskFields?: string[]) =>
  new Refusal({ code, message: 'no', data: { riskFields } })

test.each([
  ['the name', ['nickName'], { idName: '', whoAmI: 'a sailor' }],
  ['both', ['cognition', 'nickName'], { idName: '', whoAmI: '' }],
  ['nobody knows what', undefined, { idName: 'Robin', whoAmI: 'a sailor' }],
])('what breaks the rules is emptied once people have read it: %s', (_case, fields, left) => {
  const form = new IdentityCardForm(7, '')
  form.fill({ nickName: 'Robin', cognition: 'a sailor' })
  expect(form.explain(refusal('2106', fields), form.card)).toBe(true)
  form.onNoticeConfirm()
  expect(form).toMatchObject({ ...left, notice: undefined })
})

test('what was rewritten meanwhile stays, and other failures are somebody else’s to tell', () => {
  const form = new IdentityCardForm(7, '')
  form.fill({ nickName: 'Robin' })
  form.explain(refusal(2106, ['nickName']), form.card)
  form.onIdNameChange('Wren')
  form.onNoticeConfirm()
  expect(form.idName).toBe('Wren')
  expect(form.explain(refusal(500), form.card)).toBe(false)
})
