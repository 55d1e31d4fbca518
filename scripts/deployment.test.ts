import { expect, test } from 'vitest'
import { sandboxSettings } from '../src/config/sandboxSettings'
import { shortcomings } from './deployment'

test('settings with names that do not exist, or values of the wrong kind, are told at every depth', () => {
  const { mistakes } = shortcomings({
    apiHost: {},
    apiHosts: { Chine: {}, America: 'https://api.example' },
    discord: { invites: 'discord.example/' },
    webDomains: null,
    socketBearer: null,
  })
  expect(mistakes).toEqual([
    "apiHost doesn't exist.",
    'socketBearer has to be a text.',
    "apiHosts.Chine doesn't exist.",
    'apiHosts.America has to be an object.',
    'webDomains has to be a list.',
    'discord.invites has to be a list.',
  ])
  expect(shortcomings('https://api.example').mistakes).toHaveLength(1)
})

test.each([
  ['updates.originUrl', { updates: { originUrl: '' } }],
  ['updates.originUrl', { updates: { originUrl: 'updates.example/codePush/originInfo' } }],
  ['updates.originUrl', { updates: { originUrl: 'http://updates.example/codePush/originInfo' } }],
  ['updates.originUrl', { updates: { originUrl: 'https://updates.example/codePush' } }],
  ['updates.originUrl', { updates: { originUrl: 'https://updates/codePush/originInfo' } }],
  ['apiHosts.China.prod', { apiHosts: { China: { prod: 'https://api.example/' } } }],
  ['socketUrls.China.prod', { socketUrls: { China: { prod: 'https://chat.example/ws' } } }],
  ['webDomains.1', { webDomains: ['app.example', 'https://app.example'] }],
  ['cipherKeys.production', { cipherKeys: { production: 'secret' } }],
  ['badgeShop', { badgeShop: 'App' }],
])('a value that the app could not use is refused: %s', (name, settings) => {
  const { mistakes } = shortcomings(settings)
  expect(mistakes).toEqual([expect.stringMatching(`^${name} has to be `)])
})

test('a deployment is told what it leaves to the sandbox, except for debug builds', () => {
  const updates = { originUrl: 'https://updates.example/codePush/originInfo' }
  const whole = { ...sandboxSettings('https://app.example'), updates }
  expect(shortcomings(whole)).toEqual({ mistakes: [], missing: [], needed: [] })
  const { cipherKeys, objectStorage, shareAppIds, ...others } = whole
  const apiHosts = { America: { prod: 'https://api.example' } }
  expect(shortcomings({ ...others, apiHosts, updates: {} })).toEqual({
    mistakes: [],
    missing: ['shareAppIds'],
    needed: ['cipherKeys', 'apiHosts.China', 'objectStorage', 'updates.originUrl'],
  })
})
