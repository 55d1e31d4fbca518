import { expect, test, vi } from 'vitest'
import * as details from '../../../services/roles/CharacterDetail'
import * as Toast from '../../../services/Toast'
import { ChatScreenModel } from '../ChatScreenModel'
import { RoleShareVM } from './RoleShareVM'

vi.mock('../../../services/campaigns/InviteCode', () => ({
  fetchActiveInviteCode: async () => null,
  isInviteCode: () => false,
  isValidInvitation: () => false,
}))
vi.mock('../../../config/MarketConfig', async load => {
  const { createMarketConfig } = await load<typeof import('../../../config/MarketConfig')>()
  return { createMarketConfig, MarketConfig: createMarketConfig({ market: 'global' }) }
})

const page = { name: 'Luna', shareUrl: 'https://a.b/luna' }

function home(record: details.CharacterDetail | undefined, role = {}) {
  const model = Object.assign(new ChatScreenModel(), {
    currentRoleId: 7,
    roleList: [
      { roleId: 7, characterNo: 'C7', ...role },
      { roleId: 8, characterNo: 'C8' },
    ],
  })
  const ask = vi.spyOn(details, 'fetchCharacterDetail').mockResolvedValue(record)
  const told = vi.spyOn(Toast, 'toast').mockReturnValue(undefined)
  return { model, ask, told, vm: new RoleShareVM({ model } as never) }
}

test('a second press opens no second poster, and the record is asked for once', async () => {
  const { vm, ask } = home(page)
  await Promise.all([vm.open(), vm.open()])
  expect(vm.poster).toMatchObject(page)
  vm.close()
  await vm.open()
  expect(ask).toHaveBeenCalledTimes(1)
})

test.each([
  ['the list says so', page, { privateStatus: 2 }, 0],
  ['only the record says so', { ...page, privateStatus: 2 }, {}, 2],
])('a private role stays private: %s', async (_case, record, role, asked) => {
  const { vm, ask, told } = home(record, role)
  await vm.open()
  await vm.open()
  expect([vm.poster, ask.mock.calls.length]).toEqual([null, asked])
  expect(told).toHaveBeenCalledWith('私密角色暂不支持分享')
})

test('who turned to another role meanwhile sees no poster', async () => {
  const { vm, model } = home(page)
  const opened = vm.open()
  model.currentRoleId = 8
  await opened
  expect(vm.poster).toBeNull()
})
