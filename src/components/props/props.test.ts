import { expect, test } from 'vitest'
import { DAY, SECOND } from '../../core/time'
import { setupLanguage } from '../../i18n/SourceTextI18n'
import { LanguageKey } from '../../i18n/texts'
import { normalizeMyPropList } from '../../services/props/myProps'
import { getCommonPropIconType } from '../../services/props/PropTypes'
import { getPeriodUnitText, instantOf } from '../../services/props/propUtil'
import { timeLeft } from './timeLeft'

test.each([
  ['turns in the chat', 1, '', 'dialogue'],
  ['pictures, although films are named too', 4, '图片视频包', 'image'],
  ['films, with a kind that came as text', '4', '视频包', 'video'],
  ['a pack whose name says nothing', 4, 'Image pack', 'fallback'],
  ['a pack without a name', 4, 17, 'fallback'],
  ['a role on trial', 5, '', 'trialCard'],
  ['what nobody knows', undefined, '', 'fallback'],
])('%s has its own picture', (_case, type, name, icon) => {
  expect(getCommonPropIconType(type, name)).toBe(icon)
})

test('what somebody owns comes in any state: gaps stay, and each prop of a role names its role', () => {
  expect(normalizeMyPropList({ commonPropGroups: {} as never })).toEqual({ commonProps: [], roleProps: [] })
  const { commonProps, roleProps } = normalizeMyPropList({
    commonPropGroups: [null as never],
    rolePropGroups: [
      { roleId: 7 },
      { roleId: 8, roleName: 'Vela', propList: [{ propId: 1 }, { propId: 2 }] },
    ],
  })
  expect(commonProps).toMatchObject([{ iconType: 'fallback' }])
  expect(roleProps).toMatchObject([
    { roleId: 8, roleName: 'Vela', propId: 1 },
    { roleId: 8, roleName: 'Vela', propId: 2 },
  ])
})

test('prices say what they are for, and offers when they end', async () => {
  setupLanguage(LanguageKey.enUS)
  expect([3, '3', 0, 6, 'month', undefined].map(unit => getPeriodUnitText(unit))).toEqual([
    '/month',
    '/month',
    '',
    '',
    '',
    '',
  ])
  expect(instantOf(1_700_000_000)).toBe(instantOf(1_700_000_000_000))
  expect([DAY, DAY - SECOND, 90_061 * SECOND, -1].map(timeLeft)).toEqual([
    '1Days 00:00:00',
    '23:59:59',
    '1Days 01:01:01',
    '00:00:00',
  ])
})
