import { createLog, shortId } from '../../src/core/log'
import type { Device, Person } from '../Records'
import { isExpired, isOwned, tieOf } from '../Ties'
import { badgeDetails, badgeFacts, deviceNamed } from './badges'
import { badRequest, type Call, fromReplica, gone, Refusal, type Routes, roleExpired, sealed } from './Call'
import { utc } from './days'

const log = createLog('Sandbox')

/** Returns the device named in the request; refuses one that belongs to another user. */
function deviceOf(person: Person, call: Call): Device {
  const device = call.device('userToyId')
  if (call.sandbox.records.holderOf(device) !== person) throw gone('device')
  return device
}

function activate(call: Call, person: Person) {
  const device = deviceOf(person, call)
  const role = call.role('activateRoleId')
  if (isExpired(person, role)) throw roleExpired()
  if (!isOwned(person, role))
    throw new Refusal(2102, { en: 'Unlock this character first.', zh: '请先解锁该角色' })
  person.hidden = person.hidden.filter(id => id !== role.id)
  tieOf(person, role).isBound = true
  log.info('role activated', { role: role.id, person: shortId(person.id) })
  if (device.thing?.flag !== 'badge') return call.sandbox.turnTo(person, role)
  device.thing.role = role.id
  call.sandbox.badges.socketOf(device)?.command('RoleBind', { roleId: role.id })
}

const bind = (call: Call) => {
  const device = call.device('toySn')
  const { trouble } = call.sandbox
  if (trouble.binding.get(device)?.hasFailed)
    trouble.bind(device, () => {
      device.session = call.person && call.token
    })
  if (trouble.binding.has(device)) return { bindStatus: 'BINDING' }
  if (device.thing?.flag !== 'badge') {
    device.isBound = true
    return { bindStatus: 'BOUND' }
  }
  const { user, sandbox } = call
  const isOwn = sandbox.records.ownerOf(device) === user
  if (sandbox.badges.isBound(device)) return { bindStatus: isOwn ? 'BOUND' : 'BIND_FAIL' }
  if (!isOwn) sandbox.badges.give(device, user)
  // Bound once the badge agrees; one that is offline never does.
  sandbox.badges.socketOf(device)?.command('BadgeBind')
  return { bindStatus: 'BINDING' }
}

function unbind(call: Call) {
  const device = deviceOf(call.user, call)
  device.isBound = false
  device.owner = undefined
  const { badges } = call.sandbox
  if (device.thing?.flag === 'virtual_pc') badges.signOut(device.thing)
  if (device.thing?.flag === 'badge') badges.socketOf(device)?.command('Unbind')
}

/** Signs in the program whose code was scanned. */
function signInComputer(call: Call) {
  const toySn = call.optional('toySn')
  if (
    toySn &&
    (call.device('toySn').thing?.flag !== 'virtual_pc' || call.device('toySn').owner !== call.user.id)
  )
    throw badRequest('toySn names none of the person’s computers')
  return { toySn: call.sandbox.badges.signIn(call.user, call.text('clientId'), toySn || undefined).toySn }
}

const isBound = ({ sandbox }: Call, device: Device) =>
  device.isBound && sandbox.trouble.binding.get(device)?.isReported !== false

const bindResult = (call: Call) => {
  const device = call.device('toySn')
  const isOthers = device.thing && device.isBound && device.owner !== call.user.id
  if (isOthers || call.sandbox.trouble.binding.get(device)?.hasFailed) return { bindStatus: 'BIND_FAIL' }
  return { bindStatus: isBound(call, device) ? 'BOUND' : 'BINDING' }
}

/** Requests about the user's devices, the phone included. */
export const devices: Routes = {
  '/api/user/userToyDevice/authDeviceLoginEncrypt': sealed(call => {
    if (call.body.source === 'pc') return signInComputer(call)
    const clientId = call.text('clientId')
    if (!/^app:.{1,16}$/.test(clientId)) throw badRequest('clientId must be "app:" and up to 16 characters')
    const { person, sandbox, token } = call
    const device = sandbox.records.device(clientId) ?? sandbox.newPhone(clientId)
    if (!sandbox.trouble.binding.has(device)) device.session = person && token
    const holder = sandbox.records.holderOf(device)
    return {
      toySn: device.toySn,
      macId: device.macId,
      bound: isBound(call, device),
      userId: holder.id,
      userToyId: device.userToyId,
      defaultRoleId: holder.role ?? sandbox.cast.first.id,
    }
  }),
  '/api/user/userToyDevice/queryList': fromReplica(
    sealed(call => {
      const { user } = call
      const { records } = call.sandbox
      return {
        dataList: records.devices
          .filter(device => records.ownerOf(device) === user && (!device.thing || device.isBound))
          .map(({ toySn, userToyId, name, createdAt, thing }) => ({
            id: userToyId,
            toySn,
            userToyId,
            name,
            flag: thing?.flag ?? 'virtual_app',
            isLost: false,
            createdTime: utc(createdAt),
            ...(thing?.flag === 'badge' && badgeFacts(thing)),
            ...(thing?.flag === 'virtual_pc' && { lastLoginTime: utc(thing.signedInAt) }),
          })),
      }
    }),
  ),
  '/api/user/userToyDevice/update': sealed(call => {
    const name = call.text('name')
    if (name.length > 10) throw new Refusal(2021, { en: 'At most 10 characters.', zh: '最多10个字符' })
    deviceOf(call.user, call).name = name
  }),
  '/api/user/userToyDevice/unbind': sealed(unbind),
  '/api/user/userToyDevice/asyncBind': sealed(bind),
  '/api/user/userToyDevice/asyncBindForGuest': sealed(bind),
  '/api/user/userToyDevice/queryBindResult': fromReplica(sealed(bindResult)),
  '/api/user/userToyDevice/queryBindResultForGuest': fromReplica(sealed(bindResult)),
  '/api/user/userToyDevice/activate': sealed(call => activate(call, call.user)),
  '/api/user/userToyDevice/activateForGuest': sealed(call => {
    const person = call.sandbox.guest(call.id('userId'))
    if (!person) throw badRequest('userId names no guest')
    activate(call, person)
  }),
  '/api/user/bindRole': call => {
    call.device('toySn')
    const { user } = call
    const role = call.role()
    if (isExpired(user, role)) throw roleExpired()
    const tie = tieOf(user, role)
    const result = tie.isBound ? 2 : 1
    tie.isBound = true
    return { result }
  },
  '/api/badge/userToy/queryToyFirstBindConfig': fromReplica(call => {
    const isBadge = call.device('toySn').thing?.flag === 'badge'
    const url = isBadge ? call.sandbox.cast.poster('first-bind', call.view) : undefined
    return { popUpPrompt: url !== undefined, popUpPromptUrl: url ?? '' }
  }),
  '/api/dcc/dcc/device/queryDeviceOnlineStatus': fromReplica(call => ({
    deviceStatus: call.sandbox.badges.isOnline(call.device('serialNumber')) ? 'online' : 'offline',
  })),
  '/api/dcc/dcc/device/queryDeviceBaseInfo': fromReplica(call => {
    // After a scan only the badge's MAC address is known.
    const isScanned = call.body.source === 'ESP32'
    if (isScanned) return { serialNumber: call.deviceByMac('serialNumber').toySn }
    const device = deviceNamed(call)
    const { thing } = device
    return {
      serialNumber: device.toySn,
      // Whoever knows a phone's can speak there.
      macId: thing && device.macId,
      userToyId: device.userToyId,
      userToyName: device.name,
      firmwareVersion: '1.3.1',
      scheduleOverviewSwitch: device.showsSchedule ? 'open' : 'close',
      ...(thing?.flag === 'badge' && badgeDetails(call, thing)),
    }
  }),
  '/api/dcc/updateScheduleOverview': call => {
    const device = deviceNamed(call)
    device.showsSchedule = call.body.scheduleOverview === true
    for (const chat of call.sandbox.chats)
      if (chat.device.macId === device.macId)
        chat.command('ScheduleOverviewSwitchUpdate', {
          scheduleOverviewSwitch: device.showsSchedule ? 'open' : 'close',
        })
  },
}
