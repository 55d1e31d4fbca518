import { isGreaterVersion } from '../../core/isGreaterVersion'
import { isRecord } from '../../core/isRecord'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** Half-width characters take one column, all others two. */
const columns = (unit: number) => ((unit >= 1 && unit <= 126) || (unit >= 65376 && unit <= 65439) ? 1 : 2)

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Removes the Chinese prefix from a phone number. */
const formatMobile = (mobile: unknown): string =>
  String(mobile ?? '')
    .trim()
    .replace(/^\+86\s*/, '')

const isStringNotEmpty = (value: unknown): value is string => typeof value === 'string' && value !== ''
const isListNotEmpty = (value: unknown): value is unknown[] => Array.isArray(value) && value.length > 0
const isObjectNotEmpty = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && Object.keys(value).length > 0

/** Helpers shared by several screens. */
export const CommonUtil = {
  // Values from servers, links and storage may have any type; a wrong type counts as empty.
  isStringNotEmpty,
  isStringEmpty: (value: unknown) => !isStringNotEmpty(value),
  isListNotEmpty,
  isListEmpty: (value: unknown) => !isListNotEmpty(value),
  isObjectNotEmpty,
  isEmptyObject: (value: unknown) => !isObjectNotEmpty(value),

  isGreaterVersion,

  formatMobile,

  /** Hides the middle of the first long run of digits: "138****5678". */
  secretMobile: (mobile: unknown): string =>
    formatMobile(mobile).replace(/\d{7,}/, digits => `${digits.slice(0, 3)}****${digits.slice(-4)}`),

  /** Cuts a text to a width in columns; a Chinese character takes two. */
  limitStr(text: string | undefined, maxWidth: number): string {
    let width = 0
    let fitting = ''
    for (const character of text ?? '') {
      for (let unit = 0; unit < character.length; unit++) width += columns(character.charCodeAt(unit))
      if (width > maxWidth) break
      fitting += character
    }
    return fitting
  },

  /** Formats 65 seconds as 1'5''; leaves out a part that is 0. */
  formatMinutesSeconds(milliseconds: number): string {
    const total = Math.trunc(milliseconds / SECOND)
    const [minutes, seconds] = [Math.trunc(total / 60), total % 60]
    return (minutes > 0 ? `${minutes}'` : '') + (seconds > 0 ? `${seconds}''` : '')
  },

  /** Formats seconds as "01:05", or with hours as "01:00:05". */
  getVideoPlayDurationString(seconds: number): string {
    const total = Math.max(0, Math.floor(seconds || 0))
    const parts = [Math.floor(total / 60) % 60, total % 60]
    const hours = Math.floor(total / 3600)
    return (hours ? [hours, ...parts] : parts).map(twoDigits).join(':')
  },

  /** A pause that can't be cancelled. Work that must stop when its screen closes uses the screen's `Scope` instead. */
  sleep: (milliseconds: number): Promise<void> => new Scope().pause(milliseconds),
}
