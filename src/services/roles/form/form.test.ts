import { expect, test } from 'vitest'
import { Viewpoint } from '../../../../sandbox/Viewpoint'
import { formFor } from '../../../../sandbox/works/form'
import { FORM_TEXTS } from '../../../../sandbox/works/formTexts'
import { LanguageOptions } from '../../../i18n/SourceTextI18n'
import {
  type Answers,
  firstAnswers,
  quickToExpert,
  readQuick,
  readStep,
  renewed,
  writeQuick,
  writeStep,
} from './answers'
import { cardsOfStep, shownCards } from './layout'
import { EXPERT_STEPS, type RoleForm, type RoleFormSection } from './RoleForm'
import { RoleFormSchema } from './RoleFormSchema'
import { takeForm } from './takeForm'

const own = RoleFormSchema
const first = firstAnswers(EXPERT_STEPS.flatMap(step => own[step]))
const option = (cards: readonly RoleFormSection[], key: string, label: string) =>
  cards
    .flatMap(({ fields }) => fields)
    .find(field => field.key === key)
    ?.options?.find(known => known.label === label)

/** Keys of the visible fields of a step. */
const seen = (form: RoleForm, step: number, answers: Answers) =>
  shownCards(cardsOfStep(form, step), answers).flatMap(({ fields }) => fields.map(({ key }) => key))

test('answers that waited while the app changed its language speak the new one', () => {
  const foreign = { label: 'Woman', value: option(own.quickMode, 'gender', '女性')!.value }
  const waited = JSON.parse(JSON.stringify({ gender: foreign, roleSetting: 'A keeper' }))
  expect(renewed(own.quickMode, waited)).toEqual({
    gender: option(own.quickMode, 'gender', '女性'),
    roleSetting: 'A keeper',
  })
})

test('what the server’s form lacks is built in, and languages stand around the voice', () => {
  expect(takeForm('null').publishSettings).toEqual(own.publishSettings)
  expect(takeForm('<html>').quickMode[0]!.fields.map(({ key }) => key)).toContain('voice')
  const voice = { key: 'voice', type: 'voice', label: 'Voice' }
  const text = { key: 'dialogueTextLanguage', type: 'radio', label: 'Writes in', options: [] }
  const sent = { dialogueStyle: [{ fields: [voice] }, { fields: [text] }], quickMode: [] }
  const { dialogueStyle, quickMode } = takeForm(JSON.stringify(sent))
  expect(quickMode).toEqual([])
  expect(dialogueStyle[0]!.fields.map(({ key }) => key)).toEqual([
    'dialogueTextLanguage',
    'voice',
    'dialogueVoiceLanguage',
  ])
  expect(dialogueStyle[1]!.fields[0]).toMatchObject({ type: 'language', label: 'Writes in' })
  expect(dialogueStyle[1]!.fields[0]!.options).toHaveLength(LanguageOptions.length)
})

test('a form that says null where it has no value, and a card without fields, change nothing', () => {
  const view = new Viewpoint('', 'en-US')
  const empty = { title: 'Soon' }
  const { dialogueStyle, ...others } = JSON.parse(formFor(view, { isSparse: true }))
  const form = takeForm(JSON.stringify({ ...others, dialogueStyle: [...dialogueStyle, empty] }))
  const steps = (of: RoleForm) => EXPERT_STEPS.map((_, step) => cardsOfStep(of, step))
  expect(steps(form)).toEqual(steps(takeForm(formFor(view))))
})

test('a field of another step stands behind its neighbour, as long as its own card would be shown', () => {
  const moved = structuredClone(own)
  // The server's form has no `displayStep` and `displayAfter`.
  const sent = JSON.parse(JSON.stringify({ characterProfile: moved.characterProfile }), (key, value) =>
    key === 'displayStep' || key === 'displayAfter' ? undefined : value,
  )
  const form = takeForm(JSON.stringify(sent))
  expect(seen(form, 0, first)).toEqual([
    'appearanceSetting_gender',
    'baseInfo_race',
    'emotionStyleConfig_emotionStyle',
  ])
  const custom = { ...first, creativeMode: option(own.characterProfile, 'creativeMode', '自定义创作') }
  expect(seen(form, 0, custom)[1]).toBe('characterProfileCustom_raceCustom')
  expect(seen(form, 1, custom)).not.toContain('baseInfo_name')
})

test('a role comes back from the server as it was sent', () => {
  const answers = {
    ...first,
    baseInfo_name: 'Juniper',
    personality_2: option(own.characterProfile, 'personality_2', '外向'),
    emotionalValues_inLoveWithUser: option(own.characterProfile, 'emotionalValues_inLoveWithUser', '不可以'),
    constraints_allowOutOfScope: true,
  }
  const body = writeStep(own.characterProfile, answers)
  expect(body).toMatchObject({
    baseInfo: { name: 'Juniper', race: '人类' },
    personality: ['温和', '外向', '理性', '独立', '担当', '自我', '坚强'],
    emotionalValues: { inLoveWithUser: false },
    constraints: { allowOutOfScope: true },
    worldView: { family: '' },
  })
  const stored = JSON.parse(JSON.stringify({ ...body, class: { name: 'x' } }))
  const again = readStep(own.characterProfile, stored, first)
  expect(writeStep(own.characterProfile, again)).toEqual(body)
})

test('boxes that were ticked are ticked when the role is opened again, with the words beside them', () => {
  const options = [1, 2, 3].map(value => ({
    value,
    label: `Label ${value}`,
    ...(value === 3 && { extraInput: { key: 'other_hobby' } }),
  }))
  const cards = [{ fields: [{ key: 'hobbies', type: 'checkbox' as const, options }] }]
  const answers = { hobbies: [options[2], options[0]], other_hobby: 'Bees' }
  const body = writeStep(cards, answers)
  expect(body).toEqual({ hobbies: [3, 1], other: { hobby: 'Bees' } })
  expect(readStep(cards, { ...body, hobbies: [3, 1, 9] }, {})).toEqual(answers)
})

test.each([
  ['an old word for everybody', 'teenager', 'all'],
  ['an option that no longer exists', 'robots', 'male'],
])('%s is understood', (_case, stored, sent) => {
  const answers = readStep(own.publishSettings, { audienceGender: stored }, first)
  expect(writeStep(own.publishSettings, answers).audienceGender).toBe(sent)
})

test('the short form makes a whole role', () => {
  const answers = readQuick(own.quickMode, { gender: 0, name: 'Juniper', roleSetting: 'Keeps bees.' }, {})
  const record = writeQuick(answers)
  expect(record).toMatchObject({ gender: 0, race: '', name: 'Juniper' })
  expect(quickToExpert(own, record)).toMatchObject({
    characterAppearance: { appearanceSetting: { gender: 0 } },
    characterProfile: {
      creativeMode: 2,
      characterProfileCustom: { nameCustom: 'Juniper', ageCustom: '不详', roleSetting: 'Keeps bees.' },
    },
    publishSettings: { privateStatus: 3, authorNote: 'Juniper', audienceGender: 'all', teenagerType: 0 },
  })
})

test('every answer of the short form is sent, saved and restored', () => {
  const keys = own.quickMode.flatMap(({ fields }) => fields.map(({ key }) => key))
  const record = writeQuick(Object.fromEntries(keys.map(key => [key, key])))
  const restored = readQuick(own.quickMode, record, {})
  const sent = own.quickModeExpertMapping.map(({ sourceKey }) => sourceKey)
  const lost = keys.filter(key => !(key in record && key in restored && sent.includes(key)))
  expect(lost).toEqual([])
})

test('no key of a form reaches beyond the role', () => {
  const entry = { target: '__proto__.spoiled', defaultValue: true }
  quickToExpert({ ...own, quickModeExpertMapping: [entry] }, writeQuick({}))
  expect(({} as { spoiled?: boolean }).spoiled).toBeUndefined()
})

test('all words of the form stand in sandbox/works/formTexts.ts, in each language', () => {
  const chinese: string[] = []
  JSON.parse(formFor(new Viewpoint('', 'en-US'), { asksMore: true }), (name, value) => {
    // Values are sent to the server, not shown: they may be Chinese.
    if (!['value', 'defaultValue'].includes(name) && /\p{Script=Han}/u.test(value)) chinese.push(value)
  })
  expect(chinese).toEqual([])
  const rows = [...FORM_TEXTS.values()]
  expect(rows.filter(({ en, es, ja, ko }) => !(en && es && ja && ko))).toEqual([])
})
