import { beforeEach, expect, test, vi } from 'vitest'
import { Sandbox } from '../Sandbox'
import { Phone } from '../testing/Phone'
import { world } from '../world/world'

beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {})
})

test('a role speaks first to whoever is new, and has something new for them on the next day', async () => {
  const sandbox = new Sandbox({ world, pace: 0 })
  const phone = await new Phone(sandbox).start()
  const heard = async () => {
    await phone.next('reply')
    const words = phone.heard.flatMap(frame => (frame.type === 'tts' && frame.text ? frame.text.trim() : []))
    phone.heard.length = 0
    return words
  }
  expect(await heard()).toEqual(['Oh! A new face on the path.', 'I am Sorrel. I keep the lamps.'])
  phone.say('It was a long day.')
  await heard()
  const page = { userId: phone.device.userId, roleNo: '1001', pageNum: 1, pageSize: 5 }
  const { resultList } = (await phone.ask('/api/scc/infra/message/page', page)).data
  expect(resultList.at(-1)).toMatchObject({
    input: '',
    output: 'Oh! A new face on the path. I am Sorrel. I keep the lamps.',
  })

  const scene = phone.next('storyboard')
  await sandbox.fetch('http://sandbox.invalid/sandbox/day', { method: 'POST', body: '{}' })
  expect((await scene).data.uniId).toBe('fox-blossom')
  expect(await heard()).toEqual([
    'You came back.',
    '(You said yesterday: “It was a long day.”)',
    'I left yesterday’s light on.',
  ])
})
