import { MINUTE, SECOND } from '../../src/core/time'
import { badRequest, type Call, gone, Refusal } from '../api/Call'
import type { Person } from '../Records'
import { FIGURES } from '../world/newcomers/figures'
import type { Drawing, PublishedWork, Steps, Work, WorkOutfit } from './Work'

/** Durations of drawing, writing a persona, and publishing a role. */
const DRAWING_TAKES = 6 * SECOND
export const WRITING_TAKES = 8 * SECOND
const ROLE_TAKES = MINUTE

/** For demonstrations: texts that contain this fail moderation. */
const FORBIDDEN = '#unsafe'
const CONTENT_REFUSED = 20023

export const stored = (objectKey: string) => `/storage/${objectKey}`

/** Returns a drawing that is ready after `takes` milliseconds, multiplied by the sandbox's pace. */
export const due = (call: Call, picture: string, takes = DRAWING_TAKES): Drawing => ({
  picture,
  readyAt: Date.now() + takes * call.sandbox.pace,
})

export const isReady = ({ readyAt }: { readyAt: number }) => readyAt <= Date.now()

/** Returns the role named in the request; throws unless it belongs to the user. */
export function workOf(call: Call): Work {
  const characterNo = call.text('characterNo')
  const work = call.user.works?.find(known => known.characterNo === characterNo)
  if (!work) throw gone('role')
  return work
}

export function newWork(call: Call, more: Partial<Work> = {}): Work {
  const { user, sandbox } = call
  const id = sandbox.records.nextId()
  const work: Work = { id, characterNo: `U${id}`, changedAt: Date.now(), source: 1, outfits: [], ...more }
  user.works = [...(user.works ?? []), work]
  return work
}

export function newOutfit({ sandbox, view }: Call, more: Partial<WorkOutfit> = {}): WorkOutfit {
  const { isSparse } = sandbox.trouble
  return {
    clothNo: String(sandbox.records.nextId()),
    name: isSparse ? '' : view.read({ en: 'First outfit', zh: '初始服饰' }),
    scene: '',
    tag: isSparse ? 0 : 1,
    ...more,
  }
}

/** Returns the path of the uploaded picture; throws if there is none. */
export function uploaded(call: Call): string {
  const key = call.text('filePath')
  if (!call.sandbox.storage.has(key)) throw badRequest('filePath names no uploaded picture')
  return stored(key)
}

/** Returns the labels of all fields that contain forbidden words. */
function refusedFields(call: Call, body: unknown, labels: Map<string, string>, path = ''): string[] {
  if (typeof body === 'string') return body.includes(FORBIDDEN) ? [labels.get(path) ?? path] : []
  if (typeof body !== 'object' || body === null) return []
  return Object.entries(body).flatMap(([name, value]) =>
    refusedFields(call, value, labels, path ? `${path}_${name}` : name),
  )
}

export function moderate(call: Call, body: Steps | Record<string, unknown>, labels: Map<string, string>) {
  const fields = Object.values(body).flatMap(step => refusedFields(call, step, labels))
  if (!fields.length) return
  const names = [...new Set(fields)].join('、')
  throw new Refusal(CONTENT_REFUSED, {
    en: `「${names}」 can’t be published like this.`,
    zh: `「${names}」包含违规内容，请修改后重试`,
  })
}

/** Publishes a role and adds it to its author's home screen. */
export function publish(call: Call, work: Work, out: Omit<PublishedWork, 'readyAt' | 'isAgain'>) {
  const { user, sandbox } = call
  work.out = { ...out, readyAt: Date.now() + ROLE_TAKES * sandbox.pace, isAgain: work.out !== undefined }
  work.isClosed = true
  work.changedAt = Date.now()
  user.unlocked = [...new Set([...user.unlocked, work.id])]
}

export function deleteWork(person: Person, work: Work) {
  person.works = person.works?.filter(other => other !== work)
  person.unlocked = person.unlocked.filter(id => id !== work.id)
}

/** Returns the picture that drawings are based on: the uploaded one, else a figure of the same gender. */
export function drawnAs({ expert, quick }: Work): string {
  const { gender } = (expert?.steps.characterAppearance?.appearanceSetting ?? {}) as { gender?: number }
  const { folder } = gender === 1 ? FIGURES.man : FIGURES.woman
  return expert?.fullBody ?? quick?.portrait ?? `${folder}/outfit-1/cutout.webp`
}

/** Finishes all drawings, voices and roles at once. */
export function finishWorks(people: Person[]) {
  for (const voice of people.flatMap(({ voices = [] }) => voices))
    voice.readyAt = Math.min(voice.readyAt, Date.now())
  for (const { out, notes, outfits } of people.flatMap(({ works = [] }) => works)) {
    const drawings = outfits.flatMap(outfit => [
      outfit.dialoguePortrait,
      outfit.costumeDesign,
      outfit.portrait,
      outfit.avatar,
      outfit.tryOn,
    ])
    for (const task of [out, notes, ...drawings]) if (task) task.readyAt = Math.min(task.readyAt, Date.now())
  }
}
