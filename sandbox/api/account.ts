import { badRequest, type Call, fromReplica, Refusal, type Routes } from './Call'
import { profile } from './profile'

const GENDERS = ['male', 'female', 'teenager'] as const

/** Events aren't stored. The phone sends those again that exceed this count. */
const countEvents = (call: Call) => ({ accepted: call.list('events').length })

const settingsOf = (call: Call) => ({ momentPushSwitch: call.user.wantsMoments ? 1 : 0 })

/** Requests about the user's own account. */
export const account: Routes = {
  '/api/user/getUserInfo': fromReplica(call => {
    // One screen sends an empty body; all others must encrypt it.
    if (!call.isSealed && Object.keys(call.body).length) throw badRequest('the body must be encrypted')
    return profile(call.user, call.view)
  }),
  '/api/toy/user/info': fromReplica(call => ({ mobile: call.user.mobile ?? '' })),
  '/api/user/change': call => {
    const { user } = call
    const { name, avatar, audienceGender } = call.body
    if (typeof name === 'string') {
      if (!name.trim() || name.length > 15)
        throw new Refusal(2020, { en: 'A name has 1 to 15 characters.', zh: '昵称长度为1到15个字符' })
      user.name = name
    } else if (typeof avatar === 'string') {
      if (!call.sandbox.storage.has(avatar)) throw badRequest('avatar must be the key of an uploaded picture')
      user.avatar = avatar
    } else {
      const gender = GENDERS.find(known => known === audienceGender)
      if (!gender) throw badRequest('one of name, avatar and audienceGender is needed')
      user.gender = gender
    }
    return { success: true }
  },
  '/api/user/userRealNameAuthentication': call => {
    const idNumber = call.text('idNumber')
    if (!/^\d{17}[\dXx]$/.test(idNumber)) return false
    const name = call.text('name').replace(/(?<=^.).*/, rest => '*'.repeat(rest.length))
    call.user.certified = { name, idNumber: idNumber.replace(/(?<=^.{3}).*(?=.{2}$)/, '*'.repeat(13)) }
    return true
  },
  '/api/user/updateAppLanguage': call => {
    call.text('appLanguage')
  },
  '/api/user/queryMomentPushSettings': fromReplica(settingsOf),
  '/api/user/updateMomentPushSettings': call => {
    call.user.wantsMoments = call.number('momentPushSwitch') === 1
    return { success: true }
  },
  '/api/tool/proxy/v1/push/token': call => {
    call.text('device_token')
  },
  '/tool/proxy/v1/push/send': call => ({ push_id: call.text('push_id') }),
  '/promotion/attribution/setAttribution': call => {
    call.id('userId')
  },
  '/api/user/analytics/authenticated': countEvents,
  '/api/user/analytics/anonymous': countEvents,
  '/api/user/testAnalytics/authenticated': countEvents,
  '/api/user/testAnalytics/anonymous': countEvents,
}
