import { expect, test, vi } from 'vitest'
import { cropPictures } from '../../../../sandbox/testing/cropPictures'
import { dice, stories } from '../../../../sandbox/testing/dice'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { begunRole, dressedRole } from '../../../../sandbox/testing/madeRole'
import type { Steps } from '../../../../sandbox/works/Work'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { CreationMode } from './RoleCreateModel'

type Roll = ReturnType<typeof dice>

const SAVES = [
  '/api/character/updateQuickCharacterDraft',
  '/api/character/updateCharacterDraft',
  '/api/character/uploadQuickCharacterFile',
  '/api/character/uploadSelfCharacterPicture',
]

const SENDS = ['/api/character/publishQuickCharacter', '/api/character/updateCharacter']

const READS = [
  '/api/character/queryQuickCharacterDraft',
  '/api/character/getSelfCharacterDetail',
  '/api/character/getSelfCharacterList',
]

/** Whoever opens a role again finds all servers up to date: none lags behind for that long. */
function catchUp({ sandbox: { trouble } }: EditorStory) {
  for (const path of READS) while (trouble.takeNextRequest(path));
}

const ENDS = 'looks something up, and the phone ends the app'

/** Events while a user writes a role. */
const EVENTS: Record<string, (story: EditorStory, roll: Roll) => unknown> = {
  'writes a text': write,
  'writes another one': write,
  'empties a text': (story, roll) => write(story, roll, ''),
  'chooses something': ({ editor }, roll) => {
    const field = roll(editor.model.cards.flatMap(card => card.fields))
    if (field?.type === 'radio' && field.options) editor.answers.onRadioSel(field.key, roll(field.options))
  },
  'takes a portrait': async story =>
    story.editor.portrait.crop(await story.picture('portrait')).catch(() => {}),
  'takes a whole picture': async story =>
    story.editor.fullBody.upload(await story.picture('whole')).catch(() => {}),
  'changes the mode': ({ editor }) => editor.steps.onToggleCreationMode(),
  'goes on': ({ editor }) => (editor.model.isQuickMode ? undefined : editor.steps.onNext()),
  'goes back a step': ({ editor }) => {
    if (editor.model.stepIndex) editor.steps.onPrevious()
  },
  'comes back from another screen': ({ editor }) => editor.appeared(),
  'has bad luck': ({ sandbox }, roll) => sandbox.trouble.refuse(roll(SAVES), 500),
  'loses an answer': ({ sandbox }, roll) =>
    sandbox.trouble.nextRequest(roll(SAVES), roll(['lost', 'unanswered', 'garbled'])),
  'meets a server that lags behind': ({ sandbox }, roll) => sandbox.trouble.nextRequest(roll(READS), 'older'),
  'waits for long': story => story.pass(40_000),
  'waits for nothing': (story, roll) => {
    story.sandbox.trouble.latency = roll([0, 0, 900])
  },
  [ENDS]: async story => {
    const { model } = story.editor
    if (model.status !== 'ready') return
    const before = wordsIn(story)
    await story.restart()
    catchUp(story)
    const { latency } = story.sandbox.trouble
    story.sandbox.trouble.latency = 0
    await story.open({ characterNo: model.characterNo, createMode: model.creationMode })
    story.sandbox.trouble.latency = latency
    if (story.editor.model.status === 'ready') expect(wordsIn(story)).toEqual(before)
  },
  'wants to leave': story => story.leave(),
}

function write(
  story: EditorStory,
  roll: Roll,
  text = `words ${roll(Array.from({ length: 99 }, (_, at) => at))}`,
) {
  const { cards } = story.editor.model
  const fields = cards
    .flatMap(card => card.fields)
    .filter(({ type, key }) => type === 'input' && key !== 'pricing')
  if (fields.length) story.editor.answers.onInputChanged(roll(fields), text)
}

/** All answers of a mode. */
const textsOf = ({ editor: { model, checks } }: EditorStory, mode: CreationMode) => {
  const { answers } = model.forms[mode]
  const before = model.creationMode
  const keys = checks.all.filter(({ field }) => field.type === 'input').map(({ field }) => field.key)
  return before === mode ? Object.fromEntries(keys.map(key => [key, answers[key] || ''])) : answers
}

/** All typed texts, in both modes. */
const wordsIn = ({ editor: { model } }: EditorStory) =>
  (['quick', 'expert'] as const).map(mode =>
    Object.entries(model.forms[mode].answers)
      .filter(([, text]) => String(text).startsWith('words'))
      .sort(),
  )

/**
 * Runs random events until the editor closes, at most `turns`. Resolves with their names, for the message of a failed
 * test.
 */
async function live(story: EditorStory, roll: Roll, events: typeof EVENTS, turns = 40) {
  const told: string[] = []
  for (let turn = 0; turn < turns && story.isOpen; turn++) {
    const { overlays: covers, model } = story.editor
    // The blocking spinner lets no touch through, and the notice in place of the form only "back".
    const name = roll(
      covers.loading.isLoading()
        ? ['waits for long', ENDS]
        : model.status === 'sent'
          ? ['waits for long', ENDS, 'wants to leave']
          : Object.keys(events),
    )
    told.push(name)
    const act = () => events[name]!(story, roll)
    const event = name === ENDS ? act() : story.act(act)
    if (name === ENDS) await event
    await story.pass(roll([0, 0, 400, 3000]))
    const { overlays, alert } = story.editor
    if (overlays.open?.kind === 'tip') overlays.close()
    if (!alert.shown) continue
    const isLost = /without/.test(`${alert.shown.title} ${alert.shown.message}`)
    told.push(alert.shown.title ?? '')
    // The words of this phone are the last ones.
    const isReplacing = alert.shown.title === t('common.title.replace_other')
    if (isLost || (!isReplacing && roll([true, false]))) alert.onAlertCancel()
    else alert.onAlertConfirm()
    await story.pass(3000)
  }
  return told.join(' → ')
}

/** Call after each life with one phone. */
function readsOfNoOtherPhone({ toasts }: EditorStory, told: string) {
  expect(told).not.toContain(t('common.title.replace_other'))
  expect(toasts, told).not.toContain(t('roleCreate.toast.continued_elsewhere'))
}

test.each(stories(60))('story %i: nobody loses a word without a question', async number => {
  const roll = dice(number)
  const story = await EditorStory.begin()
  cropPictures()
  await story.open({ createMode: roll(['quick', 'expert']) })
  const told = await live(story, roll, EVENTS)
  readsOfNoOtherPhone(story, told)
  if (story.isOpen) return
  const { model } = story.editor
  const written = [textsOf(story, 'quick'), textsOf(story, 'expert')]
  const { characterNo } = model
  const hasWords = (texts: Record<string, unknown>) =>
    Object.values(texts).some(text => typeof text === 'string' && text.startsWith('words'))
  if (!characterNo) return expect(written.some(hasWords), told).toBe(false)
  story.sandbox.trouble.latency = 0
  catchUp(story)
  await story.open({ characterNo })
  for (const [at, mode] of (['quick', 'expert'] as const).entries()) {
    const now = textsOf(story, mode)
    const lost = Object.entries(written[at]!).filter(
      ([key, text]) => typeof text === 'string' && text.startsWith('words') && now[key] !== text,
    )
    expect(lost, told).toEqual([])
  }
})

/** Events while a user publishes a role over an unreliable connection. */
const SENDING: typeof EVENTS = {
  'writes a text': write,
  'writes another one': write,
  'empties a text': (story, roll) => write(story, roll, ''),
  'sends it off': ({ editor }) =>
    editor.model.isQuickMode ? editor.publishing.publishQuickCharacter() : editor.publishing.publishExpert(),
  saves: ({ editor }) => editor.drafts.onSave(),
  'loses an answer': EVENTS['loses an answer']!,
  'meets a server that lags behind': EVENTS['meets a server that lags behind']!,
  'gets onto a bad line': ({ sandbox }, roll) =>
    sandbox.trouble.nextRequest(roll(SENDS), roll(['lost', 'late', 'unanswered', 'garbled'])),
  'can’t look at the works': ({ sandbox }, roll) =>
    sandbox.trouble.nextRequest('/api/character/getSelfCharacterList', roll(['lost', 'garbled'])),
  'waits for long': story => story.pass(40_000),
  'waits for longer': story => story.pass(120_000),
  [ENDS]: async story => {
    if (story.editor.model.status !== 'ready') return
    const before = lastWords(story)
    await story.restart()
    catchUp(story)
    await story.edit(story.user.works![0]!)
    if (story.editor.model.status === 'ready') expect(lastWords(story)).toEqual(before)
  },
  'wants to leave': story => story.leave(),
}
SENDING['sends it off once more'] = SENDING['sends it off']!

/** The texts that both forms contain. In quick mode the name is published as the author's note, too. */
const lastWords = ({ editor: { model } }: EditorStory) => {
  const { answers } = model
  const keys = model.isQuickMode
    ? ['name', 'roleSetting', 'name']
    : ['characterProfileCustom_nameCustom', 'characterProfileCustom_roleSetting', 'authorNote']
  return keys.map(key => answers[key] || '')
}

// 11098: the server comes back with an older submission of this phone, which isn't another phone's.
// 700051: after the app was ended, a server that lags behind returns what this phone has replaced.
// 20276 and 120452: an emptied text is sent without a response, and its form looks saved.
test.each([...stories(100), 11098, 20276, 120452, 700051])(
  'story %i: a role that goes off has the last words, or its next edit does',
  async number => {
    const roll = dice(number)
    const story = await EditorStory.begin()
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, _props, opened) => opened?.())
    if (roll([true, false])) {
      story.user.works = [dressedRole()]
      await story.edit(story.user.works[0]!)
    } else {
      const { voices, portrait } = await story.open()
      story.type('name', 'Juniper')
      story.type('roleSetting', 'A beekeeper.')
      await voices.onVoice('voice')
      voices.setSound(voices.soundList[2]!)
      cropPictures()
      await portrait.crop(await story.picture('bees'))
      await story.pass()
    }
    const told = await live(story, roll, SENDING)
    readsOfNoOtherPhone(story, told)
    if (story.isOpen) return
    const before = lastWords(story)
    await story.pass(300_000)
    catchUp(story)
    await story.edit(story.user.works![0]!)
    expect(lastWords(story), told).toEqual(before)
  },
)

// 150224: a nickname was published without a response; the other phone has changed it since.
test.each([...stories(100), 150224])(
  'story %i: two phones that edit a published role keep the last words of each',
  async number => {
    const roll = dice(number)
    const story = await EditorStory.begin()
    const role = dressedRole()
    story.user.works = [role]
    let [note, nickname, saved, words] = ['', '', '', 0]
    /** The other phone continues the draft, or opens one. */
    const writeElsewhere = (isPublished: boolean) => {
      note = `note ${++words}`
      const steps = structuredClone(role.isClosed ? role.out!.steps : role.expert!.steps)
      steps.publishSettings = { ...steps.publishSettings, authorNote: note }
      const baseInfo = { nickname: '', ...Object(steps.characterProfile?.baseInfo) }
      // It changes saved nicknames only: unsaved ones win over its own.
      if (baseInfo.nickname === nickname && saved === nickname) {
        nickname = `nickname ${++words}`
        saved = nickname
        steps.characterProfile = { ...steps.characterProfile, baseInfo: { ...baseInfo, nickname } }
      }
      Object.assign(role, { source: 3, isClosed: isPublished, expert: { ...role.expert, steps } })
      if (isPublished) role.out = { ...role.out!, steps }
    }
    const save = async ({ editor }: EditorStory) => {
      const now = nickname
      await editor.drafts.onSave()
      if (editor === story.editor) saved = now
    }
    const leave: typeof EVENTS = {
      'wants to leave': story => story.leave(),
      'waits for long': story => story.pass(40_000),
      [ENDS]: async () => {
        await story.restart()
        await story.edit(role)
      },
    }
    const events: typeof EVENTS = {
      ...leave,
      'another phone saves': () => writeElsewhere(false),
      'another phone publishes': () => writeElsewhere(true),
      'writes a nickname': ({ editor }) => {
        nickname = `nickname ${++words}`
        editor.model.answer('baseInfo_nickname', nickname)
      },
      saves: save,
      publishes: ({ editor }) => editor.publishing.publishExpert(),
      'publishes on a bad line': ({ editor, sandbox }) => {
        sandbox.trouble.nextRequest(
          '/api/character/updateCharacter',
          roll(['lost', 'unanswered', 'garbled', 'slow']),
        )
        return editor.publishing.publishExpert()
      },
    }
    const told: string[] = []
    for (let visit = 0; visit < 3; visit++) {
      await story.edit(role)
      told.push(await live(story, roll, events, 8), await live(story, roll, leave, 200))
      expect(story.isOpen, told.join(' → ')).toBe(false)
      await story.pass(200_000)
    }
    await story.edit(role)
    const { authorNote = '', baseInfo_nickname = '' } = story.editor.model.answers
    expect([authorNote, baseInfo_nickname], told.join(' → ')).toEqual([note, nickname])
  },
)

/** Answers that both forms contain, and one that only the expert form does. */
const KEYS = {
  quick: ['name', 'roleSetting'],
  expert: ['characterProfileCustom_nameCustom', 'characterProfileCustom_roleSetting', 'baseInfo_nickname'],
} as const

/** The answers of a publication, as the server has them. */
const publishedWords = ({ characterProfile }: Steps) => {
  const { characterProfileCustom, baseInfo } = (characterProfile ?? {}) as Record<string, object>
  return JSON.stringify([characterProfileCustom, baseInfo])
}

/** A new role whose forms are both ready to be published. */
async function readyRole(story: EditorStory) {
  const role = begunRole('quick')
  const { expert } = begunRole('expert')
  const [outfit] = role.outfits
  const { dialoguePortrait } = outfit!
  Object.assign(outfit!, { portrait: dialoguePortrait, avatar: dialoguePortrait })
  Object.assign(role, { expert })
  story.user.works = [role]
  const { voices, drafts } = await story.edit(role)
  story.type('roleSetting', 'A beekeeper.')
  await voices.onVoice('voice')
  voices.setSound(voices.soundList[2]!)
  await drafts.save()
  await story.leave()
  return role
}

// 120477: after a publication without a response the user writes in the long form, the short one, and the long one again.
test.each([...stories(100), 120477])(
  'story %i: whichever form a role goes off from, and whenever it arrives, its next edit has just that form’s words',
  async number => {
    const roll = dice(number)
    const story = await EditorStory.begin()
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, _props, opened) => opened?.())
    const role = await readyRole(story)
    let words = 0
    let isPublished = false
    const forms: Record<CreationMode, string[]> = { quick: ['Juniper', 'A beekeeper.'], expert: [] }
    const sent: { body: string; words: string[] }[] = []
    const { query } = ApiClient
    vi.spyOn(ApiClient, 'query').mockImplementation((path, params, ...more) => {
      if (SENDS.includes(path))
        sent.push({
          body: publishedWords(params as Steps),
          words: forms[path === SENDS[0] ? 'quick' : 'expert'],
        })
      return query(path, params, ...more)
    })
    const writeWords: (typeof EVENTS)[string] = ({ editor: { model } }, roll) => {
      if (model.status !== 'ready') return
      const mode = model.creationMode
      const at = roll([...KEYS[mode].keys()])
      const isEmptied = at > 0 && forms[mode][at] && roll([true, false, false])
      const text = isEmptied ? '' : `words ${++words}`
      model.answer(KEYS[mode][at]!, text)
      forms[mode] = Object.assign([...forms[mode]], { [at]: text })
    }
    const publish = SENDING['sends it off']!
    const told: string[] = []
    /** Opens the role, which has to have the last words. */
    const open = async () => {
      catchUp(story)
      const { model } = await story.edit(role)
      if (model.status !== 'ready') return
      if (model.isEdit && !isPublished) {
        const body = publishedWords(role.out!.steps)
        forms.expert = sent.findLast(one => one.body === body)!.words
        isPublished = true
      }
      for (const mode of isPublished ? (['expert'] as const) : (['quick', 'expert'] as const)) {
        const shown = KEYS[mode].map(key => String(model.forms[mode].answers[key] ?? ''))
        expect(shown, told.join(' → ')).toEqual(KEYS[mode].map((_key, at) => forms[mode][at] ?? ''))
      }
    }
    const leave: typeof EVENTS = {
      'wants to leave': story => story.leave(),
      'waits for long': story => story.pass(40_000),
      [ENDS]: async () => {
        await story.restart()
        await open()
      },
    }
    const events: typeof EVENTS = {
      ...leave,
      'writes a text': writeWords,
      'writes another one': writeWords,
      'changes the form': async ({ editor: { model, steps } }) => {
        if (model.isEdit) return
        await steps.onToggleCreationMode()
        if (!model.isQuickMode) steps.jumpTo(3)
      },
      saves: ({ editor }) => editor.drafts.onSave(),
      'sends it off': publish,
      'sends it off once more': publish,
      'meets a server that lags behind': EVENTS['meets a server that lags behind']!,
      'gets onto a bad line': ({ sandbox }) =>
        sandbox.trouble.nextRequest(roll(SENDS), roll(['late', 'late', 'lost', 'unanswered', 'garbled'])),
      'can’t look at the works': SENDING['can’t look at the works']!,
    }
    for (let visit = 0; visit < 4; visit++) {
      told.push('opens it')
      await open()
      told.push(await live(story, roll, events, roll([0, 8, 16])), await live(story, roll, leave, 200))
      readsOfNoOtherPhone(story, told.join(' → '))
      expect(story.isOpen, told.join(' → ')).toBe(false)
      await story.pass(roll([0, 1000, 60_000, 200_000]))
    }
    await story.pass(300_000)
    await open()
  },
)
