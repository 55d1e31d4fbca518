import { Linking } from 'react-native'
import { expect, test, vi } from 'vitest'
import { MapUtils } from './MapUtils'

test('a shop whose name was cut in the middle of an emoji is shown on the map', async () => {
  const open = vi.spyOn(Linking, 'openURL').mockResolvedValue(undefined)
  await MapUtils.openByUri('app://openmap?latitude=31.2&longtitue=121.4&storeName=Moon%uD83C', () => {})
  expect(open.mock.lastCall?.[0]).toContain('name=Moon&')
})
