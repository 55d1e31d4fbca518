import { beforeEach, expect, test, vi } from 'vitest'
import { RemoteConfigs } from './RemoteConfigCache'

beforeEach(() => void vi.useFakeTimers())

/** A server with these values; `asked` collects the requested keys. */
function server(values: Record<string, unknown>) {
  const asked: string[][] = []
  const configs = new RemoteConfigs({
    query: async (_url, params) => {
      const keys = params?.keyList as string[]
      asked.push(keys)
      const data = Object.fromEntries(keys.filter(key => key in values).map(key => [key, values[key]]))
      return { code: 0, data: data as never }
    },
  })
  return { configs, asked, values }
}

test('screens that ask at the same time share a request, later ones ask for what is missing', async () => {
  const { configs, asked } = server({ a: 1, b: 2, c: 3 })
  const both = [configs.requestConfigs(['a', 'b']), configs.requestConfigs(['b', 'a'])]
  expect(await Promise.all(both)).toEqual([
    { a: 1, b: 2 },
    { a: 1, b: 2 },
  ])
  expect(await configs.requestConfigs(['b', 'c'])).toEqual({ b: 2, c: 3 })
  expect(asked).toEqual([['a', 'b'], ['c']])
  expect(configs.getCachedConfigs(['c', 'x'])).toEqual({ c: 3 })
})

test('values are asked for again after five minutes, or at once when it matters', async () => {
  const { configs, asked, values } = server({ a: 1 })
  await configs.requestConfigs(['a'])
  values.a = 2
  expect(await configs.requestConfigs(['a'], { forceRefresh: true })).toEqual({ a: 2 })
  expect(await configs.requestConfigs(['a'])).toEqual({ a: 2 })
  expect(asked).toHaveLength(2)
  vi.advanceTimersByTime(300_000)
  await configs.requestConfigs(['a'])
  expect(asked).toHaveLength(3)
})

test('a server that knows none of the keys fails, unless that is an answer too', async () => {
  const { configs } = server({})
  await expect(configs.requestConfigs(['a'])).rejects.toThrow()
  expect(await configs.requestConfigs(['a'], { allowEmpty: true })).toEqual({})
})

test('what is known stays known when the server has nothing for the rest', async () => {
  const { configs } = server({ a: 1 })
  expect(await configs.requestConfigs(['a', 'b'])).toEqual({ a: 1 })
  expect(await configs.requestConfigs(['a', 'b'])).toEqual({ a: 1 })
})
