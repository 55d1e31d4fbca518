import { expect, test, vi } from 'vitest'
import { openChat, passTime } from '../../testing/openChat'

const wardrobe = (...names: string[]) => ({
  imageList: [
    ...names.map(clothName => ({ imageUrl: `https://media/${clothName}`, clothName })),
    { clothName: 'lost' },
  ],
})

async function openWardrobe() {
  const home = await openChat()
  const ask = vi.fn((_params: Record<string, unknown>): unknown => wardrobe('Coat'))
  home.server.answers.getCharacterInfo = ask
  const { outfits } = home.chat
  const open = async () => {
    await outfits.load()
    return outfits.status === 'shown' ? outfits.items.map(({ clothName }) => clothName) : outfits.status
  }
  return { home, ask, open, outfits }
}

test('outfits stay known for five minutes; a failure is no empty wardrobe', async () => {
  const { ask, open } = await openWardrobe()
  ask.mockImplementationOnce(() => {
    throw new Error('offline')
  })
  expect(await open()).toBe('failed')
  expect(await open()).toEqual(['Coat'])
  await passTime(4 * 60_000)
  await open()
  expect(ask).toHaveBeenCalledTimes(2)
  await passTime(60_000)
  await open()
  expect(ask).toHaveBeenCalledTimes(3)
})

test('another role has another wardrobe, and a late answer fills neither', async () => {
  const { home, ask, open, outfits } = await openWardrobe()
  const late = Promise.withResolvers<unknown>()
  ask.mockImplementationOnce(() => late.promise)
  const first = outfits.load()
  await home.activate(8)
  late.resolve(wardrobe('Coat'))
  await first
  expect(outfits.items).toEqual([])
  ask.mockImplementationOnce(() => wardrobe('Scarf'))
  expect(await open()).toEqual(['Scarf'])
  expect(ask.mock.calls.map(([{ characterNo }]) => characterNo)).toEqual(['C7', 'C8'])
})
