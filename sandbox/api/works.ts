import { sameId } from '../../src/core/ids'
import { EXPERT_STEPS } from '../../src/services/roles/form/RoleForm'
import { debit } from '../Ledger'
import { prices } from '../prices'
import { hasVoice } from '../works/clonedVoices'
import { formFor, known } from '../works/form'
import type { Steps, Work } from '../works/Work'
import {
  deleteWork,
  due,
  isReady,
  moderate,
  newOutfit,
  newWork,
  publish,
  uploaded,
  WRITING_TAKES,
  workOf,
} from '../works/works'
import { writePersona } from '../works/writePersona'
import { NEWCOMER_VOICES, SPOKEN_LANGUAGES } from '../world/newcomers/newcomerVoices'
import { badRequest, type Call, fromReplica, gone, priceChanged, Refusal, type Routes } from './Call'
import { sampleAddress } from './cloneVoices'
import { utc } from './days'

const NO_EXPERT_DRAFT = 10505
const PAGE = 20

const isDraft = (work: Work) => !work.isClosed

/** Returns the role named in the request, or creates one: the first upload has no id yet. */
const workOrNew = (call: Call) => {
  if (call.optional('characterNo')) return workOf(call)
  call.device('toySn')
  return newWork(call)
}

/** Returns the labels of the form's fields in the user's language, by field. */
function labels(call: Call): Map<string, string> {
  const form = JSON.parse(formFor(call.view, call.sandbox.trouble))
  const cards = [...form.quickMode, ...EXPERT_STEPS.flatMap(step => form[step])]
  return new Map(
    cards.flatMap(({ title = '', fields }) =>
      fields.map(({ key, label }: { key: string; label?: string }) => [key, label || title.replace('*', '')]),
    ),
  )
}

const stepsOf = ({ body }: Call): Steps =>
  Object.fromEntries(EXPERT_STEPS.map(step => [step, body[step]])) as Steps

function bill(call: Call) {
  const { creationSettlement } = (call.body.publishSettings ?? {}) as { creationSettlement?: Bill }
  if (!creationSettlement) throw badRequest('publishSettings.creationSettlement is missing')
  return creationSettlement
}
interface Bill {
  clothingOperateKey: string
  operateKey: string
  totalAmount: number
  useClothingList: { clothNo: string; clothingTag: number }[]
}

/** Pays for publishing; throws if the price has changed. */
function pay(call: Call, price: number, name: string) {
  if (bill(call).totalAmount !== price) throw priceChanged()
  debit(call.user, price, {
    en: `Create ${name}`,
    zh: `创作${name}`,
    es: `Creación de ${name}`,
    ja: `${name}を作成`,
    ko: `${name} 만들기`,
  })
}

function checkVoice({ user }: Call, { dialogueStyle }: Steps) {
  const voice = dialogueStyle?.voice
  if (voice && !hasVoice(user, voice)) throw gone('voice')
}

const isFirstQuick = ({ user }: Call) => !user.works?.some(({ out }) => out?.isQuick)

function publishQuick(call: Call) {
  const work = workOf(call)
  const steps = stepsOf(call)
  if (!work.quick) throw badRequest('there is no portrait yet')
  moderate(call, { quick: work.quick.answers }, labels(call))
  checkVoice(call, steps)
  const { nameCustom = '' } = (steps.characterProfile?.characterProfileCustom ?? {}) as {
    nameCustom?: string
  }
  pay(
    call,
    prices.making[isFirstQuick(call) ? 'first_quick_character' : 'nonfirst_quick_character']!,
    nameCustom,
  )
  publish(call, work, {
    steps,
    portrait: work.quick.portrait,
    isQuick: true,
    outfits: work.outfits.map(({ clothNo, name }) => ({ id: Number(clothNo), name })),
  })
}

function publishExpert(call: Call) {
  const work = workOf(call)
  const steps = stepsOf(call)
  moderate(call, steps, labels(call))
  checkVoice(call, steps)
  const { useClothingList, operateKey } = bill(call)
  const worn = work.outfits.filter(({ clothNo }) => useClothingList.some(used => used.clothNo === clothNo))
  // The pictures may show an outfit that the role doesn't wear.
  const shown = work.outfits.find(({ clothNo }) => clothNo === steps.publishSettings?.clothNo) ?? worn[0]
  if (!shown?.portrait) throw badRequest('clothNo names no outfit with pictures')
  const paid = worn.filter(({ tag }) => tag === 1 || tag === 2).length
  const { baseInfo, characterProfileCustom } = (steps.characterProfile ?? {}) as Record<
    string,
    Record<string, string>
  >
  const name = characterProfileCustom?.nameCustom || baseInfo?.name || ''
  const films = work.source === 3 ? 0 : (prices.making[operateKey] ?? 0)
  pay(call, paid * prices.making.costume_creation! + films, name)
  for (const outfit of worn) outfit.tag = 0
  work.outfits = worn
  if (work.expert) work.expert.steps = steps
  publish(call, work, {
    steps,
    portrait: shown.portrait.picture,
    isQuick: false,
    outfits: worn.map(({ clothNo, name, dialoguePortrait }) => ({
      id: Number(clothNo),
      name,
      picture: dialoguePortrait?.picture,
      cutout: dialoguePortrait?.cutout,
    })),
  })
}

/** Returns the list's rows for a role: one for the draft, one for the published version. */
function rowsOf(call: Call, work: Work) {
  const { out, quick, expert, characterNo, id, changedAt, outfits } = work
  const { cast } = call.sandbox
  const row = (
    steps: Steps | undefined,
    picture: string | undefined,
    publishStatus: number,
    isQuick: boolean,
  ) => {
    const { characterProfileCustom: custom, baseInfo } = (steps?.characterProfile ?? {}) as Record<
      string,
      Record<string, string>
    >
    return {
      id,
      characterNo,
      characterName: custom?.nameCustom || baseInfo?.name || '',
      appImageUrl: picture && cast.address(picture, call.view),
      exactAge: known(custom?.ageCustom || baseInfo?.age),
      occupation: known(custom?.occupationCustom || baseInfo?.occupation),
      characterDescription: custom?.roleSetting || (steps?.publishSettings?.authorNote as string | undefined),
      privateStatus: steps?.publishSettings?.privateStatus,
      modifyTime: utc(changedAt),
      publishStatus,
      characterVersion: 1,
      createMode: isQuick ? 1 : 0,
    }
  }
  const answers = quick?.answers
  const written: Steps = answers
    ? {
        characterProfile: {
          characterProfileCustom: { nameCustom: answers.name, roleSetting: answers.roleSetting },
        },
      }
    : {}
  const isQuick = quick !== undefined && !expert
  return [
    ...(isDraft(work)
      ? [
          row(
            isQuick ? written : expert?.steps,
            quick?.portrait ?? expert?.fullBody ?? outfits[0]?.dialoguePortrait?.picture,
            0,
            isQuick,
          ),
        ]
      : []),
    ...(out ? [row(out.steps, out.portrait, isReady(out) ? 2 : 1, out.isQuick)] : []),
  ]
}

/** Returns the voices that a role can get, each with a sample. */
function voices(call: Call) {
  const { view } = call
  return NEWCOMER_VOICES.map(({ id, title, content, tag, gender }, index) => ({
    id: index + 1,
    ttsValue: id,
    title: view.read(title),
    content: view.read(content),
    tag: view.read(tag),
    gender,
    demoAudio: sampleAddress(call, id),
    supportedLanguages: SPOKEN_LANGUAGES,
  }))
}

/** Requests for creating roles: drafts, pictures, a persona from notes, publishing, and the list of own roles. */
export const works: Routes = {
  '/api/user/config/ttsVoiceList': fromReplica(call => ({ resultList: voices(call) })),
  '/api/character/appConfig': call => formFor(call.view, call.sandbox.trouble),
  '/api/character/queryCharacterOperateConfigList': () =>
    Object.entries(prices.making).map(([key, diamondValue]) => ({ key, diamondValue })),
  '/api/user/characterCreate/queryQuickCreateFirstDiscountUsed': fromReplica(call => ({
    used: !isFirstQuick(call),
  })),

  '/api/character/getSelfCharacterList': fromReplica(call => {
    const status = call.body.publishStatus
    const rows = (call.user.works ?? [])
      .toSorted((one, other) => other.changedAt - one.changedAt)
      .flatMap(work => rowsOf(call, work))
      .filter(({ publishStatus }) => status === undefined || publishStatus === status)
    const start = (call.number('pageNum') - 1) * PAGE
    return { resultList: rows.slice(start, start + PAGE) }
  }),
  '/api/character/batchDeleteCharacter': call => {
    const { user } = call
    for (const { characterNo, status } of call.list('characterDeleteDetails') as {
      characterNo?: string
      status?: number
    }[]) {
      const work = user.works?.find(known => known.characterNo === characterNo)
      if (!work) continue
      // Deletes only the draft; the published version stays.
      if (status === 0 && work.out) work.isClosed = true
      else deleteWork(user, work)
    }
    const { cast, records, turnTo } = call.sandbox
    for (const person of records.people) {
      if (!person.role || cast.find(person.role)) continue
      const next = cast.usable(person)
      if (next) turnTo(person, next)
    }
  },

  '/api/character/queryQuickCharacterDraft': fromReplica(call => {
    const { quick, characterNo, outfits, expert, wasQuick = !expert } = workOf(call)
    return {
      characterNo,
      hasQuickDraft: quick?.answers !== undefined,
      createMode: quick && wasQuick ? 1 : 0,
      originDialogueClothingImage: quick?.portrait.replace('/storage/', ''),
      originDialogueClothingImageUrl: quick && call.view.origin + quick.portrait,
      clothNo: quick && outfits[0]?.clothNo,
      quickMode: quick?.answers,
    }
  }),
  '/api/character/updateQuickCharacterDraft': call => {
    const work = workOf(call)
    const quickMode = call.body.quickMode as Record<string, unknown>
    moderate(call, { quickMode }, labels(call))
    if (!work.quick) throw badRequest('there is no portrait yet')
    work.quick.answers = quickMode
    work.wasQuick = true
    work.changedAt = Date.now()
  },
  '/api/character/uploadQuickCharacterFile': call => {
    const portrait = uploaded(call)
    const work = workOrNew(call)
    work.quick = { ...work.quick, portrait }
    const drawing = { picture: portrait, readyAt: 0 }
    if (!work.outfits.length) work.outfits = [newOutfit(call)]
    work.outfits[0]!.dialoguePortrait = drawing
    work.changedAt = Date.now()
    return {
      characterNo: work.characterNo,
      originDialogueClothingImage: call.text('filePath'),
      originDialogueClothingImageUrl: call.view.origin + portrait,
      status: 1,
    }
  },

  '/api/character/getSelfCharacterDetail': fromReplica(call => {
    const { expert, source, out, isClosed } = workOf(call)
    if (!expert)
      throw new Refusal(NO_EXPERT_DRAFT, { en: 'There is no expert draft.', zh: '暂无专家模式草稿' })
    return {
      characterFileList: expert.fullBody
        ? [{ appearanceImageType: 1, fileUrl: call.sandbox.cast.address(expert.fullBody, call.view) }]
        : [],
      snapshot: JSON.stringify(expert.steps),
      publishStatus: isClosed && out && !isReady(out) ? 1 : 0,
      operatorSource: source,
    }
  }),
  '/api/character/updateCharacterDraft': call => {
    const work = workOf(call)
    const steps = stepsOf(call)
    moderate(call, steps, labels(call))
    work.expert = { ...work.expert, steps }
    work.wasQuick = false
    work.changedAt = Date.now()
  },
  '/api/character/uploadSelfCharacterPicture': call => {
    const picture = uploaded(call)
    const url = call.view.origin + picture
    if (call.sandbox.trouble.takeForbiddenPicture()) return { status: 2 }
    if (call.text('scene') !== 'appearance_refer_image') return { status: 1, imageUrl: url }
    const work = workOrNew(call)
    work.expert = { steps: {}, ...work.expert, fullBody: picture }
    // The first outfit is drawn from the full-body picture.
    if (!work.outfits.length) work.outfits = [newOutfit(call, { dialoguePortrait: due(call, picture) })]
    return { status: 1, imageUrl: url, characterNo: work.characterNo }
  },
  '/api/character/deleteCharacterAppearanceImage': call => {
    const { expert } = workOf(call)
    if (expert) expert.fullBody = undefined
  },

  '/api/character/uploadCharacterTxtFile': call => {
    const taskId = call.sandbox.records.nextId()
    workOf(call).notes = { text: call.text('inputContext'), taskId, readyAt: Number.MAX_SAFE_INTEGER }
  },
  '/api/character/generateCharacterInfo': call => {
    const { notes } = workOf(call)
    if (!notes) throw badRequest('there are no notes')
    notes.readyAt = due(call, '', WRITING_TAKES).readyAt
  },
  '/api/character/queryCharacterInfo': fromReplica(call => {
    const { notes } = workOf(call)
    if (!notes) return { status: 0 }
    const { taskId } = notes
    // For demonstrations: such notes fail.
    if (notes.text.includes('#unsafe')) return { status: 3, taskId }
    return isReady(notes) ? { status: 2, taskId, ...writePersona(notes.text) } : { status: 1, taskId }
  }),
  '/api/character/cancelCharacterInfoTask': call => {
    const taskId = call.id('taskId')
    for (const work of call.user.works ?? []) if (sameId(work.notes?.taskId, taskId)) work.notes = undefined
  },

  '/api/character/publishQuickCharacter': publishQuick,
  '/api/character/updateCharacter': publishExpert,

  /** Opens a published role for editing; continues an existing draft. */
  '/api/character/generateCharacterDraft': call => {
    const work = workOf(call)
    if (!work.out || !work.isClosed) return
    const { steps, portrait } = work.out
    work.source = 3
    work.isClosed = false
    work.quick = undefined
    work.expert = { fullBody: work.expert?.fullBody ?? portrait, steps }
    for (const outfit of work.outfits) {
      outfit.tag = 0
      outfit.portrait ??= { picture: portrait, readyAt: 0 }
      outfit.avatar ??= { picture: portrait, readyAt: 0 }
    }
  },
  '/api/character/copySelfCharacter': call => {
    const { out, outfits } = workOf(call)
    if (!out) throw badRequest('only a published role can be copied')
    const picture = { picture: out.portrait, readyAt: 0 }
    const copy = newWork(call, {
      source: 2,
      expert: { fullBody: out.portrait, steps: structuredClone(out.steps) },
      outfits: outfits.map(outfit => ({
        portrait: picture,
        avatar: picture,
        ...outfit,
        clothNo: String(call.sandbox.records.nextId()),
        tag: 1,
      })),
    })
    return { newCharacterNo: copy.characterNo }
  },
}
