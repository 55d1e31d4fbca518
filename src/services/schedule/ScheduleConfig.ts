import { ApiClient } from '../requests/ApiClient'
import { ResponseCode } from '../requests/ResponseCode'
import { remembered } from '../roles/remembered'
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

/** Returns whether the role posts while its feed is open, and has a status page. */
export const isPilot = remembered(async (roleId: string) => {
  const { code, data } = await ApiClient.query<{ enabled?: boolean }>(
    '/api/userRoleSchedule/pilotQualification',
    { roleId },
  )
  return code === ResponseCode.Ok && data?.enabled === true
})
