import { expect, onTestFinished, test, vi } from 'vitest'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ChatScreenModel } from '../ChatScreenModel'
import { touchableOutfit } from '../testing/touchableOutfit'
import { Gameplay } from './Gameplay'

test('an outfit that couldn’t be asked for is asked for again, and what is known of it stays', async () => {
  UserCenter.didLogin({ userId: 1 }, 'token')
  onTestFinished(() => UserCenter.logout())
  const model = Object.assign(new ChatScreenModel(), {
    chatStatus: 'chatting',
    currentRoleId: 7,
    roleList: [{ roleId: 7, characterNo: 'C7' }],
    storyboard: { data: { roleId: 7, cloth: 'lamps' } },
  })
  const gameplay = new Gameplay({ model, device: { getUserId: () => 1 } } as never)
  onTestFinished(gameplay.end)
  const ask = vi.spyOn(ApiClient, 'query')
  const isKnownAfter = async (answer: () => Promise<unknown>) => {
    ask.mockImplementation(answer as never)
    await gameplay.refreshOutfitGameplay()
    return gameplay.outfitGameplay !== null
  }
  const fails = () => Promise.reject(new Error('no network'))
  const tells = async () => ({ data: { imageList: [touchableOutfit] } })
  expect(await isKnownAfter(fails)).toBe(false)
  expect(await isKnownAfter(tells)).toBe(true)
  expect(await isKnownAfter(fails)).toBe(true)
})
