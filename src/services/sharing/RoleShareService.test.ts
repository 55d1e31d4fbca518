import { expect, test, vi } from 'vitest'
import { signedIn } from '../../../sandbox/testing/signedIn'
import { tooOld } from '../../native/host/tooOld'
import * as viewSnapshot from '../../native/pictures/viewSnapshot'
import { wechatShare } from '../../native/sharing/wechatShare'
import { nativeToast } from '../../native/toast'
import { fetchActiveInviteCode } from '../campaigns/InviteCode'
import {
  appendInviteCodeToShareUrl,
  loadRoleSharePoster,
  type ShareChannel,
  shareRole,
  subtitleOf,
} from './RoleShareService'

/** Shares a role and returns the toast's text. */
async function toldAfter(channel: ShareChannel): Promise<unknown> {
  const told = vi.spyOn(nativeToast, 'show').mockReturnValue(undefined)
  await shareRole(channel, { shareUrl: 'https://a.b/c' })
  return told.mock.lastCall?.[0].message
}

test.each([
  ['saves it', async () => {}, '保存成功'],
  ['is too old for it', tooOld, 'App版本过低,请升级'],
  ['fails', async () => Promise.reject(new Error('EACCES')), '保存失败'],
])('a poster to be saved: the host %s', async (_case, save, words) => {
  vi.spyOn(viewSnapshot, 'saveView2Image').mockImplementation(save)
  expect(await toldAfter('save')).toBe(words)
})

test.each<[string, () => Promise<boolean>, string | undefined]>([
  ['shared', async () => true, '已分享'],
  ['cancelled', async () => false, undefined],
  ['failed', async () => Promise.reject(new Error('no network')), '分享失败，请重试'],
])(
  'who sends a role to a friend reads how it went, unless they thought better of it: %s',
  async (_case, share, words) => {
    vi.spyOn(wechatShare!, 'shareToFriends').mockImplementation(share)
    expect(await toldAfter('wechat')).toBe(words)
  },
)

test.each([
  ['no query', 'https://a.b/c', 'https://a.b/c?code=ABCD1234'],
  ['others stay in order', 'https://a.b/c?x=1&y=2#top', 'https://a.b/c?x=1&y=2&code=ABCD1234#top'],
  ['another code', 'https://a.b/c?x=1&code=OLD&y=2&co%64e=OLDER', 'https://a.b/c?x=1&code=ABCD1234&y=2'],
])('the link carries the code: %s', (_case, url, link) => {
  expect(appendInviteCodeToShareUrl(url, 'ABCD1234')).toBe(link)
  expect(appendInviteCodeToShareUrl(url, 'abcd1234')).toBe(url)
})

test.each([
  ['a text', ' ${reward} for you ', '5 for you'],
  ['a text that begins with the reward', '{reward} for you', '5 for you'],
  ['by language', '{"en-US": "{reward} diamonds", "default": "?"}', '5 diamonds'],
  ['for all languages', { default: '{reward}!' }, '5!'],
  ['damaged', '{"en-US": ', ''],
  ['a list', '["Hello"]', ''],
  ['in square brackets', '[New] {reward} diamonds', '[New] 5 diamonds'],
  ['missing', undefined, ''],
])("the server's words for the reward: %s", (_case, value, text) => {
  expect(subtitleOf(value, 5)).toBe(text)
})

test('a friend who comes by a poster is the sender’s', async () => {
  await signedIn()
  const invitation = await fetchActiveInviteCode()
  const show = vi.fn()
  await loadRoleSharePoster({ shareUrl: 'https://a.b/c' }, invitation, show)
  expect(show.mock.lastCall![0].shareUrl).toBe(`https://a.b/c?code=${invitation!.inviteCode}`)
})
