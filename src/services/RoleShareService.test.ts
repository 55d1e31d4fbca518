import { expect, test, vi } from 'vitest'
import { tooOld } from '../native/tooOld'
import * as viewSnapshot from '../native/viewSnapshot'
import { appendInviteCodeToShareUrl, saveRolePoster, subtitleOf } from './RoleShareService'
import * as Toast from './Toast'

test.each([
  ['is too old for it', tooOld, 'App版本过低,请升级'],
  ['fails', async () => Promise.reject(new Error('EACCES')), '保存失败'],
])('a poster that isn’t saved: the host %s', async (_case, save, words) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(viewSnapshot, 'saveView2Image').mockImplementation(save)
  const told = vi.spyOn(Toast, 'toast').mockReturnValue(undefined)
  await saveRolePoster({} as viewSnapshot.ShownView)
  expect(told).toHaveBeenCalledWith(words)
  vi.restoreAllMocks()
})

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
  ['missing', undefined, ''],
])("the server's words for the reward: %s", (_case, value, text) => {
  expect(subtitleOf(value, 5)).toBe(text)
})
