import { expect, test, vi } from 'vitest'
import { signedIn } from '../../../../sandbox/testing/signedIn'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { CardRefused, IdentityCardForm, queryIdentityCard } from './IdentityCardForm'

const refuse = (form: IdentityCardForm, riskFields?: string[]) =>
  form.onError(new CardRefused(new Refusal({ code: 2106, data: { riskFields } }), form.card))

test.each([
  ['the name', ['nickName'], { idName: '', whoAmI: 'a sailor' }],
  ['both', ['cognition', 'nickName'], { idName: '', whoAmI: '' }],
  ['nobody knows what', undefined, { idName: 'Robin', whoAmI: 'a sailor' }],
])('what breaks the rules is emptied once people have read it: %s', (_case, fields, left) => {
  const form = new IdentityCardForm({ roleId: 7 }, '')
  form.draft.form.change({ nickName: 'Robin', cognition: 'a sailor' })
  refuse(form, fields)
  form.onNoticeConfirm()
  expect(form).toMatchObject({ ...left, notice: undefined })
})

test('a refused text gives way to what the role knew already, which the server keeps', async () => {
  await signedIn()
  const form = new IdentityCardForm({ roleId: 101 }, '')
  form.onWhoAmIChange('A sailor.')
  await form.draft.save()
  form.onWhoAmIChange('A sailor. #unsafe')
  await form.draft.save().catch(form.onError)
  form.onNoticeConfirm()
  await form.draft.save()
  expect([form.whoAmI, (await queryIdentityCard(101))?.cognition]).toEqual(['A sailor.', 'A sailor.'])
})

test('what was rewritten meanwhile stays', () => {
  const form = new IdentityCardForm({ roleId: 7 }, '')
  form.draft.form.change({ nickName: 'Robin' })
  refuse(form, ['nickName'])
  form.onIdNameChange('Wren')
  form.onNoticeConfirm()
  expect(form.idName).toBe('Wren')
})

test('a name that is too long is emptied, too, when its beginning breaks the rules', async () => {
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (path.endsWith('query')) return { code: 0 }
    throw new Refusal({ code: 2106, data: { riskFields: ['nickName'] } })
  })
  const form = new IdentityCardForm({ roleId: 7 }, '')
  form.onIdNameChange('Alexander')
  await form.draft.save().catch(form.onError)
  form.onNoticeConfirm()
  expect(form.idName).toBe('')
})

test('a server that knows no card at all empties none', async () => {
  const { draft } = new IdentityCardForm({ roleId: 7 }, '')
  draft.applyServerAnswers({ nickName: 'Robin', cognition: 'a sailor', gender: 1 })
  const asked = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: {} })
  draft.form.change({ gender: 2 })
  await draft.save()
  expect(asked.mock.lastCall).toMatchObject([{}, { nickName: 'Robin', cognition: 'a sailor', gender: 2 }])
})
