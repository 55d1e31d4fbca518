import type { Badge, BadgeCommand } from '../Badges'
import type { Device } from '../Records'
import type { Texts } from '../world/types'
import { badRequest, type Call, fromReplica, gone, Refusal, type Routes } from './Call'

const offline = () => new Refusal(2301, { en: 'The Tolvi is offline.', zh: 'Tolvi不在线' })

const seconds = (count: number): { title: Texts; code: string } => ({
  title:
    count < 60
      ? { en: `${count} s`, zh: `${count}秒` }
      : { en: `${count / 60} min`, zh: `${count / 60}分钟` },
  code: String(count),
})
const NEVER = { title: { en: 'Never', zh: '永不' }, code: '0' }
const OPTIONS = {
  screenOff: [15, 30, 60, 300].map(seconds).concat(NEVER),
  screenOffShutDown: [300, 600, 1800].map(seconds).concat(NEVER),
}
const SD_CARD_MB = 30_528

/** Returns the device named in the request; refuses a badge or computer that isn't the user's, or not any more. */
export function deviceNamed(call: Call): Device {
  const device = call.device('serialNumber')
  if (device.thing && device.owner !== call.user.id) throw gone('device')
  return device
}

/** Like `deviceNamed`, for badges alone. */
function badgeOf(call: Call): Device & { thing: Badge } {
  const device = deviceNamed(call)
  if (device.thing?.flag !== 'badge') throw badRequest('serialNumber names no badge')
  return device as Device & { thing: Badge }
}

/** Sends a command to the badge; refuses while it is offline. */
function command(call: Call, device: Device, { method, parameters }: BadgeCommand) {
  const line = call.sandbox.badges.socketOf(device)
  if (!line) throw offline()
  line.sendFrame({ type: 'iot', commands: [{ method, parameters: { ...parameters } }] })
}

const words = (call: Call, kind: keyof typeof OPTIONS, code: string) =>
  call.view.read(OPTIONS[kind].find(option => option.code === code)!.title)

const agentState = ({ aiMode, hasAgent }: Badge) => ({
  aiMode,
  clawStatus: aiMode === 'openclaw' && hasAgent ? 'online' : 'offline',
})

/** Fields that lists and pages show for badges alone. */
export const badgeFacts = (thing: Badge) => ({ ...agentState(thing), aiToken: thing.aiToken })

export const badgeDetails = (call: Call, thing: Badge) => ({
  firmwareVersion: '2.1.7',
  aiToken: thing.aiToken,
  sdcardTotalMB: SD_CARD_MB,
  sdcardFreeMB: SD_CARD_MB - thing.sdcardUsedMB,
  autoScreenOffDesc: words(call, 'screenOff', thing.screenOff),
  autoScreenOffShutdownDesc: words(call, 'screenOffShutDown', thing.screenOffShutDown),
})

function remember({ thing }: { thing: Badge }, call: Call) {
  const wifi = { ssid: call.text('ssid'), password: call.optional('password') }
  thing.wifis = [...thing.wifis.filter(({ ssid }) => ssid !== wifi.ssid), wifi]
  return wifi
}

const networks = ({ report }: Badge) => ({
  ssid: report?.network === 'WIFI' ? report.ssid : '',
  ssids: report?.ssids ?? [],
})

/** The relay through which phones read and command badges. */
export const badges: Routes = {
  '/api/dcc/dcc/device/queryNetConnectionInfo': fromReplica(call => {
    const device = deviceNamed(call)
    const { thing } = device
    if (thing?.flag !== 'badge') return { flag: thing?.flag ?? 'virtual_app', connectionStatus: 'WIFI' }
    const { isOnline } = call.sandbox.badges
    return {
      flag: 'badge',
      connectionStatus: isOnline(device) ? (thing.report?.network ?? '') : 'DISCONNECT',
      connectionName: isOnline(device) ? networks(thing).ssid : '',
    }
  }),
  '/api/dcc/dcc/device/netInfo': fromReplica(call => networks(badgeOf(call).thing)),
  '/api/dcc/dcc/device/switchNet': call => {
    badgeOf(call).thing.switchStatus = 0
  },
  '/api/dcc/dcc/device/getSwitchNet': fromReplica(call => ({
    switchStatus: badgeOf(call).thing.switchStatus,
  })),
  '/api/dcc/dcc/device/openWifi': call => {
    const device = badgeOf(call)
    command(call, device, { method: 'OpenWifi', parameters: remember(device, call) })
  },
  '/api/dcc/dcc/device/saveWifi': call => {
    remember(badgeOf(call), call)
  },
  '/api/dcc/dcc/device/closeWifi': call => {
    command(call, badgeOf(call), { method: 'CloseWifi', parameters: {} })
  },
  '/api/dcc/dcc/device/getWifiRecord': fromReplica(call => {
    const wanted = call.text('ssid')
    return { password: badgeOf(call).thing.wifis.find(({ ssid }) => ssid === wanted)?.password ?? '' }
  }),
  '/api/dcc/dcc/device/deleteWifi': call => {
    const device = badgeOf(call)
    const { thing } = device
    const gone = call.text('ssid')
    command(call, device, { method: 'ForgetWifi', parameters: { ssid: gone } })
    thing.wifis = thing.wifis.filter(({ ssid }) => ssid !== gone)
    if (thing.report) thing.report.ssids = thing.report.ssids.filter(ssid => ssid !== gone)
    return networks(thing)
  },
  '/api/dcc/dcc/device/getBizConfig': call => {
    const key = call.text('configKey')
    if (!(key in OPTIONS)) throw badRequest('configKey names nothing to choose from')
    return OPTIONS[key as keyof typeof OPTIONS].map(({ title, code }) => ({
      title: call.view.read(title),
      code,
    }))
  },
  '/api/dcc/dcc/device/updateScreenOff': call => {
    const { thing } = badgeOf(call)
    if ('autoScreenOff' in call.body) thing.screenOff = call.text('autoScreenOff')
    else thing.screenOffShutDown = call.text('autoScreenOffShutdown')
  },
  '/api/dcc/dcc/device/formatSdCard': call => {
    const device = badgeOf(call)
    command(call, device, { method: 'FormatSdCard', parameters: {} })
    device.thing.sdcardUsedMB = 0
  },
  '/api/dcc/dcc/device/switchAiMode': call => {
    const { thing } = badgeOf(call)
    const mode = call.text('aiMode')
    if (mode !== 'cloud' && mode !== 'openclaw') throw badRequest('aiMode must be "cloud" or "openclaw"')
    if (mode === 'openclaw' && call.body.aiToken !== thing.aiToken)
      throw badRequest('aiToken is not this badge’s')
    thing.aiMode = mode
  },
  '/api/dcc/dcc/device/queryDeviceBaseInfoByToken': fromReplica(call => {
    const badge = call.sandbox.badges.byToken(call.text('token'))
    if (!badge) throw badRequest('token names no badge')
    return agentState(badge)
  }),
}
