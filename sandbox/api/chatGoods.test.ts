import { expect, test } from 'vitest'
import { Sandbox } from '../Sandbox'
import { tinyWorld } from '../testing/tinyWorld'
import { buyForChat } from './chatGoods'

test('a chat pass is sold to nobody who has it, or a better one', () => {
  const person = new Sandbox({ world: tinyWorld, pace: 0 }).welcome({ isGuest: false, diamonds: 500 })
  buyForChat(person, 502)
  const left = person.diamonds
  for (const pass of [501, 502]) expect(() => buyForChat(person, pass)).toThrow()
  expect(person.diamonds).toBe(left)
})
