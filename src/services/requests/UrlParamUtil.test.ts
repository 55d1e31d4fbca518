import { expect, test } from 'vitest'
import { combineParams, paramURI } from './UrlParamUtil'

test.each([
  ['x?url=a/b?c=1&d=2', { url: 'a/b?c=1&d=2' }],
  ['app://web?url=https%3A%2F%2Fh%2Fp%3Fc%3D1%26d%3D2&b=1', { url: 'https://h/p?c=1&d=2&b=1' }],
  ['x?id=YWJj==&a=1&a=2', { id: 'YWJj==', a: '2' }],
  ['x?off=100%', { off: '100%' }],
  ['x?off=100%&name=%E5%B0%8F', { off: '100%', name: '小' }],
  ['x', {}],
])('the parameters of %s', (url, params) => expect(paramURI(url)).toEqual(params))

test('further fields win over parameters', () =>
  expect(combineParams('x?a=1&b=2', { b: 3 })).toEqual({ a: '1', b: 3 }))
