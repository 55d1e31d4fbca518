import { UserCenter } from '../account/UserCenter'
import { ApiClient } from '../requests/ApiClient'
import { ResponseCode } from '../requests/ResponseCode'
import type { VideoSeconds } from './videoSeconds'

/** The form of a role's moments. */
export const ScheduleType = { TEXT: 1, IMAGE: 2, VIDEO: 3 } as const
export type ScheduleType = (typeof ScheduleType)[keyof typeof ScheduleType]

export const isScheduleType = (value: unknown): value is ScheduleType =>
  Object.values(ScheduleType).includes(value as ScheduleType)

interface TypeTexts {
  prompt?: string
  appImgUrl?: string
  badgeImgUrl?: string
}

/** Settings of a role's moments, with the server's field names. */
export interface ScheduleConfig {
  id?: string | number
  type?: number
  videoSeconds?: number
  videoSecondsOptions?: unknown
  videoSecondsLeft?: number
  typeConfig?: Partial<Record<'text' | 'image' | 'video', TypeTexts>>
}

export interface ScheduleChange {
  /** `id` of the configuration that was read last. */
  id: string | number | null
  type: number
  roleId: string
  videoSeconds?: VideoSeconds
}

export const queryScheduleConfig = (roleId: string) =>
  ApiClient.query<ScheduleConfig>('/api/userRoleSchedule/queryScheduleConfig', { roleId })

export const updateScheduleConfig = (change: ScheduleChange) =>
  ApiClient.mutate('/api/userRoleSchedule/updateScheduleConfig', { ...change })

/** Last answers by user and role. */
const pilots = new Map<string, boolean>()
const pilotKey = (roleId: string) => `${UserCenter.userId()}_${roleId}`

/** What `isPilot` resolved with last, for screens that can't wait; undefined while unknown. */
export const knownPilot = (roleId: string) => pilots.get(pilotKey(roleId))

/** Returns whether the role posts while its feed is open, and has a status page. */
export async function isPilot(roleId: string): Promise<boolean> {
  const key = pilotKey(roleId)
  const { code, data } = await ApiClient.query<{ enabled?: boolean }>(
    '/api/userRoleSchedule/pilotQualification',
    { roleId },
  )
  const isEnabled = code === ResponseCode.Ok && data?.enabled === true
  pilots.set(key, isEnabled)
  return isEnabled
}
