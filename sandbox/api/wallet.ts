import { DAY } from '../../src/core/time'
import { credit } from '../Ledger'
import { prices } from '../prices'
import type { Person } from '../Records'
import { badRequest, fromReplica, type Routes, sealed } from './Call'
import { day, todayOf, utc } from './days'
import { settled } from './income'

const REWARDS = prices.gifts.checkIn

/** Returns the state of the daily rewards: one a day for seven days; missed ones are lost. */
function checkins(person: Person) {
  const { checkins } = person
  const today = todayOf(person)
  const first = checkins[0] ?? today
  const currentDay = Math.round((Date.parse(today) - Date.parse(first)) / DAY) + 1
  const isEnded = currentDay > REWARDS.length
  return {
    available: true,
    ended: isEnded,
    canClaimToday: !isEnded && !checkins.includes(today),
    today,
    todayReward: REWARDS[currentDay - 1] ?? 0,
    currentDay: isEnded ? 0 : currentDay,
    days: REWARDS.map((reward, index) => {
      const date = day(Date.parse(first) + index * DAY)
      const open = date === today ? 'claimable' : date < today ? 'expired' : 'upcoming'
      return { day: index + 1, status: checkins.includes(date) ? 'claimed' : open, reward }
    }),
  }
}

/** Requests about diamonds, the daily reward, and the user's own photos. */
export const wallet: Routes = {
  '/api/badge/diamond/show': fromReplica(settled(call => ({ diamondCnt: call.user.diamonds }))),
  '/api/badge/diamond/detail/page': fromReplica(
    settled(call => {
      const movements = call.user.movements?.toReversed() ?? []
      const size = call.number('pageSize')
      const from = (call.number('pageNum') - 1) * size
      return {
        total: movements.length,
        resultList: movements.slice(from, from + size).map(({ at, diamonds, remark }) => ({
          remark: call.view.read(remark),
          acceptTime: utc(at),
          type: diamonds > 0 ? 1 : 2,
          diamondCnt: Math.abs(diamonds),
        })),
      }
    }),
  ),
  '/api/badge/checkin/status': fromReplica(sealed(call => checkins(call.user))),
  '/api/badge/checkin/claim': sealed(call => {
    const { user } = call
    const { canClaimToday, ended, todayReward } = checkins(user)
    if (!canClaimToday)
      return { success: false, reason: ended ? 'ENDED' : 'ALREADY_CLAIMED', status: checkins(user) }
    user.checkins.push(todayOf(user))
    // The app translates this exact text.
    credit(user, todayReward, { en: '签到奖励', zh: '签到奖励' })
    return { success: true, reason: 'SUCCESS', diamondAmount: todayReward, status: checkins(user) }
  }),
  '/api/user/listUserPhotos': fromReplica(
    sealed(call =>
      call.user.photos.map(({ id, key }) => ({
        photoId: id,
        photoUrl: `${call.view.origin}/storage/${key}`,
        photoType: 1,
      })),
    ),
  ),
  '/api/user/saveUserPhoto': sealed(call => {
    const key = call.text('objectKey')
    if (!call.sandbox.storage.has(key)) throw badRequest('objectKey names no uploaded picture')
    const id = call.sandbox.records.nextId()
    call.user.photos.push({ id, key })
    return { photoId: id }
  }),
  '/api/user/deleteUserPhoto': sealed(call => {
    const photoId = call.id('photoId')
    call.user.photos = call.user.photos.filter(({ id }) => String(id) !== photoId)
  }),
}
