import { expect, test, vi } from 'vitest'
import { settings } from '../../config/settings'
import { FitStr } from '../../i18n/SourceTextI18n'
import { ApiClient } from '../requests/ApiClient'
import { discordText, fetchDiscordConfig, openDiscordInvite, validInvite } from './discordCampaign'

const [short, long] = settings.discord.invites
const INVITE = `https://${short}abc`

const answer = (campaign: unknown) =>
  vi.spyOn(ApiClient, 'query').mockResolvedValue({
    code: 0,
    data: [
      { configKey: 'another' },
      {
        configKey: 'discordCommunityCampaign',
        configValue: typeof campaign === 'string' ? campaign : JSON.stringify(campaign),
      },
    ],
  })

test.each([
  [INVITE, true],
  [`https://${long}a_B-9`, true],
  [`http://${short}abc`, false],
  [`https://${short}abc/more`, false],
  [`https://${short}abc?more`, false],
  [`https://${short}`, false],
  [`https://evil.example/${short}abc`, false],
  [undefined, false],
])('%s is an invitation: %s', (url, isValid) => expect(validInvite(url)).toBe(isValid))

test.each([
  ['this one', `${INVITE}d`, undefined, `${INVITE}d`],
  ["the campaign's", undefined, { url: INVITE, enabled: false }, INVITE],
  [
    "ours, when the campaign's is none",
    undefined,
    { url: 'https://evil.example' },
    settings.discord.defaultInvite,
  ],
  ['ours, when the server talks nonsense', undefined, '{"url":', settings.discord.defaultInvite],
  [
    'ours, when the given one is none',
    'https://evil.example',
    { url: INVITE },
    settings.discord.defaultInvite,
  ],
])('the way to the community: %s', async (_case, given, campaign, opened) => {
  answer(campaign)
  const open = vi.fn()
  vi.stubGlobal('window', { open })
  expect(await openDiscordInvite(given)).toBe(true)
  expect(open.mock.lastCall?.[0]).toBe(opened)
})

test('the campaign speaks the language of the user, or we do', async () => {
  answer({ url: INVITE, copy: { 'en-US': { sidebar: ' Come in ', guide: ' ' } } })
  const campaign = await fetchDiscordConfig()
  expect(discordText(campaign?.copy, 'sidebar', '加入 Discord 社区')).toBe('Come in')
  expect(discordText(campaign?.copy, 'guide', '加入 Discord 社区')).toBe(FitStr('加入 Discord 社区'))
})
