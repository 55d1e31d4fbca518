import { isGreaterVersion } from '../../core/isGreaterVersion'
import { isRecord } from '../../core/isRecord'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** A character of a half-width form takes one column, any other two. */
const columns = (unit: number) => ((unit >= 1 && unit <= 126) || (unit >= 65376 && unit <= 65439) ? 1 : 2)

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** A phone number without the Chinese prefix. */
const formatMobile = (mobile: unknown): string =>
  String(mobile ?? '')
    .trim()
    .replace(/^\+86\s*/, '')

const isStringNotEmpty = (value: unknown): value is string => typeof value === 'string' && value !== ''
const isListNotEmpty = (value: unknown): value is unknown[] => Array.isArray(value) && value.length > 0
const isObjectNotEmpty = (value: unknown): value is Record<string, unknown> =>
  isRecord(value) && Object.keys(value).length > 0

/** Small things that several screens need alike. */
export const CommonUtil = {
  // Servers, links and stored values may hold anything: what is of another kind counts as empty.
  isStringNotEmpty,
  isStringEmpty: (value: unknown) => !isStringNotEmpty(value),
  isListNotEmpty,
  isListEmpty: (value: unknown) => !isListNotEmpty(value),
  isObjectNotEmpty,
  isEmptyObject: (value: unknown) => !isObjectNotEmpty(value),

  isGreaterVersion,

  formatMobile,

  /** "138****5678": the middle of the first long run of digits is hidden. */
  secretMobile: (mobile: unknown): string =>
    formatMobile(mobile).replace(/\d{7,}/, digits => `${digits.slice(0, 3)}****${digits.slice(-4)}`),

  /** As much of a text as fits into so many columns; a Chinese character takes two. */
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

  /** 1'5'' for 65 seconds; a part that is 0 is left out. */
  formatMinutesSeconds(milliseconds: number): string {
    const total = Math.trunc(milliseconds / SECOND)
    const [minutes, seconds] = [Math.trunc(total / 60), total % 60]
    return (minutes > 0 ? `${minutes}'` : '') + (seconds > 0 ? `${seconds}''` : '')
  },

  /** "01:05", with hours in front when it takes that long: "01:00:05". */
  getVideoPlayDurationString(seconds: number): string {
    const total = Math.max(0, Math.floor(seconds || 0))
    const parts = [Math.floor(total / 60) % 60, total % 60]
    const hours = Math.floor(total / 3600)
    return (hours ? [hours, ...parts] : parts).map(twoDigits).join(':')
  },

  /** A short pause. What must not run on after its screen has gone uses the screen's `Scope` instead. */
  sleep: (milliseconds: number): Promise<void> => new Scope().pause(milliseconds),
}
