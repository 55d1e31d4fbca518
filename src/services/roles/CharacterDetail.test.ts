import { expect, test, vi } from 'vitest'
import { HOUR, SECOND } from '../../core/time'
import { ApiClient } from '../requests/ApiClient'
import { requireCharacterDetail } from './CharacterDetail'

test.each([
  ['a role that is opened again keeps its pictures, which needn’t be downloaded anew', false, true],
  ['an own role shows the picture that was redrawn meanwhile, also at the same address', true, false],
])('%s', async (_case, selfCreate, isKept) => {
  let signature = 0
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => {
    const appImageUrl = `https://media/face.png?Expires=${(Date.now() + HOUR) / SECOND}&Signature=${signature++}`
    return { code: 0, data: { selfCreate, appImageUrl } as never }
  })
  const open = async () => (await requireCharacterDetail('C1')).appImageUrl
  const shown = await open()
  expect((await open()) === shown).toBe(isKept)
})
