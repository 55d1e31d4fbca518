import { createLog, shortId } from '../../src/core/log'
import type { Device, Person } from '../Records'
import { badRequest, type Call, Refusal, type Routes, roleExpired, sealed } from './Call'

const log = createLog('Sandbox')

/** Who holds a phone: the person who signed in on it, else its guest. */
const holder = (call: Call, device: Device) => call.sandbox.records.person(device.owner ?? device.guest)!

const isOnline = (call: Call, device: Device) =>
  [...call.sandbox.chats].some(chat => chat.device.macId === device.macId)

function activate(call: Call, person: Person) {
  const device = call.device('userToyId')
  if (holder(call, device) !== person) throw badRequest('the device belongs to somebody else')
  const role = call.role('activateRoleId')
  if (role.expired) throw roleExpired()
  if (!call.sandbox.cast.isOwned(person, role))
    throw new Refusal(2102, { en: 'Unlock this character first.', zh: '请先解锁该角色' })
  person.role = role.id
  person.hidden = person.hidden.filter(id => id !== role.id)
  log.info('role activated', { role: role.id, person: shortId(person.id) })
  // The device is told, and the phone learns it from there.
  for (const chat of call.sandbox.chats)
    if (chat.device.macId === device.macId) chat.command('RoleBind', { roleId: role.id })
}

const bind = (call: Call) => {
  const device = call.device('toySn')
  device.isBound = true
  return { bindStatus: 'BOUND' }
}

const bindResult = (call: Call) => ({
  bindStatus: call.device('toySn').isBound ? 'BOUND' : 'BINDING',
})

/** Devices, of which the phone itself is one. */
export const devices: Routes = {
  '/api/user/userToyDevice/authDeviceLoginEncrypt': sealed(call => {
    const clientId = call.text('clientId')
    if (!/^app:.{1,16}$/.test(clientId)) throw badRequest('clientId must be "app:" and up to 16 characters')
    const { person, sandbox } = call
    const device = sandbox.records.device(clientId) ?? sandbox.newPhone(clientId)
    device.owner = person?.id
    device.knownAs = holder(call, device).id
    return {
      toySn: device.toySn,
      macId: device.macId,
      bound: device.isBound,
      userId: device.knownAs,
      userToyId: device.userToyId,
      defaultRoleId: holder(call, device).role ?? sandbox.cast.first.id,
    }
  }),
  '/api/user/userToyDevice/queryList': sealed(call => {
    const { user } = call
    return {
      dataList: call.sandbox.records.devices
        .filter(({ owner }) => owner === user.id)
        .map(({ toySn, userToyId, name, createdAt }) => ({
          id: userToyId,
          toySn,
          userToyId,
          name,
          flag: 'virtual_app',
          isLost: false,
          createdTime: new Date(createdAt).toISOString().slice(0, 19).replace('T', ' '),
        })),
    }
  }),
  '/api/user/userToyDevice/update': sealed(call => {
    const name = call.text('name')
    if (name.length > 10) throw new Refusal(2021, { en: 'At most 10 characters.', zh: '最多10个字符' })
    call.device('userToyId').name = name
  }),
  '/api/user/userToyDevice/unbind': sealed(call => {
    call.device('userToyId').isBound = false
  }),
  '/api/user/userToyDevice/asyncBind': sealed(bind),
  '/api/user/userToyDevice/asyncBindForGuest': sealed(bind),
  '/api/user/userToyDevice/queryBindResult': sealed(bindResult),
  '/api/user/userToyDevice/queryBindResultForGuest': sealed(bindResult),
  '/api/user/userToyDevice/activate': sealed(call => activate(call, call.user)),
  '/api/user/userToyDevice/activateForGuest': sealed(call => {
    const userId = call.id('userId')
    const { knownAs, owner, guest } = call.device('userToyId')
    // Several phones may still call their guests by the same account's id.
    const person =
      String(knownAs) === userId && !owner ? call.sandbox.records.person(guest) : call.sandbox.guest(userId)
    if (!person) throw badRequest('userId names no guest')
    activate(call, person)
  }),
  '/api/user/bindRole': call => {
    call.device('toySn')
    const role = call.role()
    if (role.expired) throw roleExpired()
    return { result: call.user.role === role.id ? 2 : 1 }
  },
  '/api/badge/userToy/queryToyFirstBindConfig': call => {
    call.text('toySn')
    const url = call.sandbox.cast.poster('first-bind', call.view)
    return { popUpPrompt: url !== undefined, popUpPromptUrl: url ?? '' }
  },
  '/api/dcc/dcc/device/queryDeviceOnlineStatus': call => ({
    deviceStatus: isOnline(call, call.device('serialNumber')) ? 'online' : 'offline',
  }),
  '/api/dcc/dcc/device/queryDeviceBaseInfo': call => {
    const device = call.device('serialNumber')
    return {
      serialNumber: device.toySn,
      macId: device.macId,
      userToyId: device.userToyId,
      userToyName: device.name,
      firmwareVersion: '1.3.1',
      scheduleOverviewSwitch: device.showsSchedule ? 'open' : 'close',
    }
  },
  '/api/dcc/updateScheduleOverview': call => {
    const device = call.device('serialNumber')
    device.showsSchedule = call.body.scheduleOverview === true
    for (const chat of call.sandbox.chats)
      if (chat.device.macId === device.macId)
        chat.command('ScheduleOverviewSwitchUpdate', {
          scheduleOverviewSwitch: device.showsSchedule ? 'open' : 'close',
        })
  },
}
