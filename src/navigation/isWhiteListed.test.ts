import { expect, test } from 'vitest'
import { BaseConfig } from '../config/BaseConfig'
import { isWhiteListed, mayKnowUser } from './isWhiteListed'

test.each([
  ['https://home.example/a?b=c', true],
  ['http://pages.home.example', true],
  ['https://pages.other.example/', true],
  ['https://other.example/', false],
  ['https://nothome.example/', false],
  ['https://home.example.evil.example/', false],
  // These look like a listed host, but browsers open evil.example.
  ['https://evil.example\\.home.example/', false],
  ['https://evil.example\t.home.example/', false],
  ['https://home.example@evil.example/', false],
  ['https://evil.example?.home.example/', false],
  ['https://evil.example#.home.example/', false],
  ['https://evil.example%5C.home.example/', false],
  ['javascript://home.example/%0Aalert(1)', false],
  [`${BaseConfig.scheme}://anything`, true],
  [`${BaseConfig.scheme}.evil.example/`, false],
])('%s: %s', (address, isListed) => {
  expect(isWhiteListed(address, ['home.example', '.other.example'])).toBe(isListed)
})

test('without a list every page may open', () => expect(isWhiteListed('https://any.example/', [])).toBe(true))

test.each([
  ['https://home.example/a', true],
  ['http://home.example/a', false],
  ['http://own.home.example:8080/a', true],
  ['https://evil.example/', false],
  [`${BaseConfig.scheme}://web?url=https://evil.example/`, false],
])('who is signed in is told to %s: %s', (address, isTold) => {
  expect(
    mayKnowUser(address, ['home.example', 'own.home.example:8080'], 'http://own.home.example:8080'),
  ).toBe(isTold)
})

test.each([
  ['https://pages.invalid/a', true],
  ['https://image.invalid/a', false],
  ['https://IMAGE.invalid/a', false],
  ['https://ｉmage.invalid/a', false],
  ['https://badge.storage-local.sandbox.invalid/a', false],
  ['https://pages.sandbox.invalid/storage-local', true],
])('nobody is told to a page that anybody may have uploaded: %s', (address, isTold) =>
  expect(mayKnowUser(address, ['invalid'])).toBe(isTold),
)

test('without a list no page learns who is signed in', () =>
  expect(mayKnowUser('https://any.example/', [])).toBe(false))
