import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../../core/AppEvents'
import { HOUR, MINUTE } from '../../../core/time'
import { network } from '../../../native/network'
import type { DiscordCampaign } from '../../../services/campaigns/discordCampaign'
import * as service from '../../../services/campaigns/discordCampaign'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { parseCampaign } from './campaign'
import { DiscordGuideVM } from './DiscordGuideVM'

const at = (time: number) => new Date(time).toISOString()
const campaign = (more: Partial<DiscordCampaign> = {}): DiscordCampaign => ({
  url: 'https://discord.gg/abc',
  enabled: true,
  id: 'spring',
  startsAt: at(Date.now() - HOUR),
  endsAt: at(Date.now() + HOUR),
  ...more,
})

/** The server's next answers; undefined while the phone is offline. */
const answer = (offer: DiscordCampaign | undefined) =>
  vi.spyOn(service, 'fetchDiscordConfig').mockImplementation(async () => {
    if (!offer) throw new NoAnswer()
    return offer
  })

/** Shows one user the campaign that the server returns. */
async function visit(offer: DiscordCampaign | undefined, userId = 5) {
  answer(offer)
  const guide = new DiscordGuideVM(userId)
  onTestFinished(guide.start())
  await vi.advanceTimersByTimeAsync(0)
  return guide
}

beforeEach(() => void vi.useFakeTimers())

test.each<[string, Partial<DiscordCampaign>]>([
  ['is switched on by a word', { enabled: 'true' as never }],
  ['has no name', { id: '  ' }],
  ['ends before it begins', { startsAt: at(2000), endsAt: at(1000) }],
  ['begins at no time', { startsAt: 'soon' }],
  ['leads elsewhere', { url: 'https://evil.example/abc' }],
])('a campaign that %s is none', (_case, fault) => {
  expect(parseCampaign(campaign(fault))).toBeNull()
})

test('the banner comes and goes with the campaign, by itself', async () => {
  const guide = await visit(campaign({ startsAt: at(Date.now() + MINUTE) }))
  expect(guide.isShown).toBe(false)
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(guide.isShown).toBe(true)
  await vi.advanceTimersByTimeAsync(HOUR)
  expect(guide.isShown).toBe(false)
})

test('one user sends away one campaign', async () => {
  const guide = await visit(campaign())
  await guide.dismiss()
  expect(guide.isShown).toBe(false)
  expect((await visit(campaign())).isShown).toBe(false)
  expect((await visit(campaign({ id: 'summer' }))).isShown).toBe(true)
  expect((await visit(campaign(), 6)).isShown).toBe(true)
})

test('an invitation that nothing opens stays; one that was followed goes', async () => {
  const open = vi.spyOn(service, 'openDiscordInvite').mockResolvedValue(false)
  const guide = await visit(campaign())
  await guide.accept()
  expect(guide.isShown).toBe(true)
  open.mockResolvedValue(true)
  await guide.accept()
  expect(guide.isShown).toBe(false)
})

function comeBackAfter(milliseconds: number) {
  appEvents.emit('APP_STATE_CHANGE', 'background')
  vi.setSystemTime(Date.now() + milliseconds)
  appEvents.emit('APP_STATE_CHANGE', 'active')
}

test('a campaign that ended while the phone slept invites nobody in the morning', async () => {
  const guide = await visit(campaign())
  comeBackAfter(2 * HOUR)
  await vi.advanceTimersByTimeAsync(0)
  expect(guide.isShown).toBe(false)
})

test('back in the app, even offline, the same campaign goes on without a flicker', async () => {
  const guide = await visit(campaign())
  for (const offer of [campaign(), undefined]) {
    answer(offer)
    comeBackAfter(MINUTE)
    expect(guide.isShown).toBe(true)
    await vi.advanceTimersByTimeAsync(0)
    expect(guide.isShown).toBe(true)
  }
})

test('the banner of a home started offline comes with the network', async () => {
  const watch = vi.spyOn(network, 'watch')
  const guide = await visit(undefined)
  expect(guide.isShown).toBe(false)
  answer(campaign())
  DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
  for (const isConnected of [false, true]) watch.mock.lastCall?.[0]({ isConnected, type: 'wifi' })
  await vi.advanceTimersByTimeAsync(0)
  expect(guide.isShown).toBe(true)
})
