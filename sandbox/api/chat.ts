import { lookOf } from '../lookOf'
import { pictureSize } from '../pictureSize'
import type { Round } from '../Records'
import { nameOfLook } from '../world/glances'
import { suggestions } from '../world/suggestions'
import { badRequest, type Call, fromReplica, type Routes, sealed } from './Call'

/** For demonstrations: messages that contain this fail moderation. */
const FORBIDDEN = '#unsafe'

const record = (call: Call, round: Round) => ({
  id: round.id,
  createTime: round.at,
  input: round.said,
  inputContentType: round.photo ? 2 : 1,
  inputMediaList: round.photo
    ? [{ url: `${call.view.origin}/storage/${round.photo}`, key: round.photo }]
    : [],
  output: round.answered,
  outputContentType: 1,
})

/** Returns rounds, greetings and offered photos in the order of time. */
function history(call: Call): { at: number; record(): unknown }[] {
  const person = call.anybody
  const role = call.id('roleNo')
  const recorded = (rounds: Round[] = []) =>
    rounds
      .filter(round => String(round.role) === role)
      .map(round => ({ at: round.at, record: () => record(call, round) }))
  const rounds = recorded(person.rounds)
  // With a message type the app only counts rounds.
  if (call.body.messageType) return rounds
  const offers = person.offers
    .filter(offer => String(offer.role) === role)
    .map(offer => ({
      at: offer.at,
      record: () => ({
        id: offer.id,
        createTime: offer.at,
        outputContentType: 3,
        outputPhoto: call.sandbox.photos.record(offer, call.view),
      }),
    }))
  return [...rounds, ...recorded(person.greetings), ...offers].sort((one, other) => one.at - other.at)
}

/** Describes an uploaded picture by its shape and main colour. */
function describe(bytes: Uint8Array, { view }: Call): string {
  const { width = 1, height = 1 } = pictureSize(bytes) ?? {}
  const shape =
    width === height
      ? { en: 'A square photo', zh: '一张方形的照片' }
      : width > height
        ? { en: 'A wide photo', zh: '一张横向的照片' }
        : { en: 'An upright photo', zh: '一张竖向的照片' }
  const look = lookOf(bytes)
  return [shape, ...(look ? [nameOfLook(look)] : [])].map(view.read).join(view.read({ en: ', ', zh: '，' }))
}

/** Requests about conversations: history, moderation, photos. The messages themselves use the chat socket. */
export const chat: Routes = {
  '/api/scc/biz/chain/checkVisitorContentModeration': sealed(call => {
    call.anybody
    return { safe: !call.text('text').includes(FORBIDDEN) }
  }),
  '/api/scc/biz/chain/understandImage': sealed(call => {
    const bytes = call.sandbox.storage.read(call.text('key'))
    if (!bytes) throw badRequest('key names no uploaded picture')
    return { imageText: describe(bytes, call) }
  }),
  '/api/scc/infra/message/page': fromReplica(call => {
    const rounds = history(call).reverse()
    const size = call.number('pageSize')
    const from = (call.number('pageNum') - 1) * size
    return {
      total: rounds.length,
      resultList: rounds.slice(from, from + size).map(({ record }) => record()),
    }
  }),
  '/api/app/badge/chatReplySuggestion': sealed(call => {
    const person = call.anybody
    const role = call.role()
    const conversationId = call.text('conversationId')
    const isCurrent = [...call.sandbox.chats].some(({ sessionId }) => sessionId === conversationId)
    if (!isCurrent) throw badRequest('conversationId is not the id of the last hello')
    const said = role.lines.find(({ id }) => id === person.lines[role.id]?.at(-1))
    return {
      conversationId,
      suggestions: suggestions(said).map(texts => ({ content: call.view.read(texts) })),
    }
  }),
  '/api/user/chatPhoto/pending': fromReplica(call => {
    const photo = call.sandbox.photos.pending(call.user, call.role())
    return { hasPending: photo !== undefined, photo: photo && call.sandbox.photos.record(photo, call.view) }
  }),
  '/api/user/chatPhoto/markViewed': call => {
    if (!call.sandbox.photos.markSeen(call.user, call.id('photoId')))
      throw badRequest('photoId names no photo')
  },
  '/api/user/chatPhoto/unlock': call => {
    const photo = call.sandbox.photos.unlock(call.user, call.id('photoId'))
    if (!photo) throw badRequest('photoId names no photo')
    if (!photo.isUnlocked) return { unlocked: false, balanceInsufficient: true }
    return { unlocked: true, hdUrl: call.sandbox.photos.record(photo, call.view).hdUrl }
  },
}
