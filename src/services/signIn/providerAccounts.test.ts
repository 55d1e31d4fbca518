import { expect, test } from 'vitest'
import { t } from '../../i18n/KeyedI18n'
import { ProviderAccounts } from './providerAccounts'

import { GoogleSignIn, type Provider } from './providerSignIn'

/** Records each request body as it would be sent. */
function accounts(provider: Provider, token = '') {
  const asked: unknown[] = []
  const query = async (url: string, fields?: object) => {
    asked.push([url.split('/').at(-1), JSON.parse(JSON.stringify(fields))])
    return { code: 0 }
  }
  const api = { query, mutate: query }
  return { asked, api: new ProviderAccounts(provider, { api, session: { authToken: () => token } }) }
}

test.each([
  [
    'a guest with a token',
    { toySn: 'VAPP1', guestUserId: 0 },
    'T',
    { toySn: 'VAPP1', guestUserId: 0, guestToken: 'T' },
  ],
  ['a guest without', { guestUserId: 7 }, '', { guestUserId: 7 }],
  ['nobody', { guestUserId: undefined }, 'T', {}],
])('what a challenge tells of the phone: %s', async (_case, context, token, told) => {
  const { asked, api } = accounts('apple', token)
  expect(await api.challenge(context)).toEqual({})
  expect(asked).toEqual([['challenge', { ...told, params_encrypt: true }]])
})

test.each([
  ['apple', { authorizationCode: 'A' }],
  ['google', {}],
  ['facebook', { credentialType: 'limited' }],
] as const)('our servers get the proof and nothing else of what %s tells', async (provider, more) => {
  const { asked, api } = accounts(provider)
  const credential = {
    ...{ identityToken: 'I', challengeToken: 'C', authorizationCode: 'A', credentialType: 'limited' },
    ...{ user: 'ada', nonce: 'N', email: 'ada@example.com' },
  }
  await api.exchange(credential)
  await api.connect(credential)
  const sent = { challengeToken: 'C', identityToken: 'I', ...more, params_encrypt: true }
  expect(asked).toEqual([
    ['exchange', sent],
    ['connect', sent],
  ])
})

test.each(['a'.repeat(42), 'a'.repeat(44), `${'a'.repeat(42)}+`])('Google is not asked to sign %s', nonce =>
  expect(GoogleSignIn.signIn({ nonce })).rejects.toThrow(t('globalLoginFlow.error.google_auth_failed')),
)
