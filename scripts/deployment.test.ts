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

test('a deployment is told what it leaves to the sandbox, except for debug builds', () => {
  const whole = sandboxSettings('https://app.example')
  expect(shortcomings(whole)).toEqual({ mistakes: [], missing: [], addresses: [] })
  const { cipherKeys, ...others } = whole
  const apiHosts = { America: { prod: 'https://api.example' } }
  expect(shortcomings({ ...others, apiHosts, updates: {} })).toEqual({
    mistakes: [],
    missing: ['cipherKeys', 'apiHosts.China', 'updates.originUrl'],
    addresses: ['apiHosts.China', 'updates.originUrl'],
  })
})
