import { MINUTE } from '../../../core/time'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { clockIn } from '../../../services/values/clockIn'

interface Timezone {
  /** IANA identifier. */
  zone: string
  city: string
  /** Standard-time offset, for phones whose time-zone data lacks the zone. */
  offset: string
}

/** Sorted by offset. */
export const TIMEZONES: readonly Timezone[] = `
Pacific/Midway 中途岛 -11:00
Pacific/Honolulu 檀香山 -10:00
America/Anchorage 安克雷奇 -09:00
America/Los_Angeles 洛杉矶 -08:00
America/Vancouver 温哥华 -08:00
America/Denver 丹佛 -07:00
America/Phoenix 凤凰城 -07:00
America/Chicago 芝加哥 -06:00
America/Mexico_City 墨西哥城 -06:00
America/New_York 纽约 -05:00
America/Toronto 多伦多 -05:00
America/Bogota 波哥大 -05:00
America/Halifax 哈利法克斯 -04:00
America/Santiago 圣地亚哥 -04:00
America/Sao_Paulo 圣保罗 -03:00
America/Argentina/Buenos_Aires 布宜诺斯艾利斯 -03:00
Atlantic/South_Georgia 南乔治亚岛 -02:00
Atlantic/Azores 亚速尔群岛 -01:00
Europe/London 伦敦 +00:00
Atlantic/Reykjavik 雷克雅未克 +00:00
Europe/Paris 巴黎 +01:00
Europe/Madrid 马德里 +01:00
Europe/Berlin 柏林 +01:00
Europe/Rome 罗马 +01:00
Europe/Athens 雅典 +02:00
Europe/Helsinki 赫尔辛基 +02:00
Africa/Cairo 开罗 +02:00
Africa/Johannesburg 约翰内斯堡 +02:00
Europe/Moscow 莫斯科 +03:00
Asia/Riyadh 利雅得 +03:00
Asia/Tehran 德黑兰 +03:30
Asia/Dubai 迪拜 +04:00
Asia/Baku 巴库 +04:00
Asia/Kabul 喀布尔 +04:30
Asia/Karachi 卡拉奇 +05:00
Asia/Tashkent 塔什干 +05:00
Asia/Kolkata 新德里 +05:30
Asia/Kathmandu 加德满都 +05:45
Asia/Dhaka 达卡 +06:00
Asia/Almaty 阿拉木图 +06:00
Asia/Yangon 仰光 +06:30
Asia/Bangkok 曼谷 +07:00
Asia/Jakarta 雅加达 +07:00
Asia/Ho_Chi_Minh 胡志明市 +07:00
Asia/Shanghai 上海 +08:00
Asia/Hong_Kong 香港 +08:00
Asia/Taipei 台北 +08:00
Asia/Singapore 新加坡 +08:00
Asia/Kuala_Lumpur 吉隆坡 +08:00
Australia/Perth 珀斯 +08:00
Asia/Tokyo 东京 +09:00
Asia/Seoul 首尔 +09:00
Australia/Adelaide 阿德莱德 +09:30
Australia/Darwin 达尔文 +09:30
Australia/Sydney 悉尼 +10:00
Australia/Brisbane 布里斯班 +10:00
Pacific/Guam 关岛 +10:00
Pacific/Noumea 努美阿 +11:00
Pacific/Auckland 奥克兰 +12:00
Pacific/Fiji 斐济 +12:00
Pacific/Tongatapu 努库阿洛法 +13:00`
  .trim()
  .split('\n')
  .map(line => {
    const [zone = '', city = '', offset = ''] = line.split(' ')
    return { zone, city, offset }
  })

const findTimezone = (zone: string) => TIMEZONES.find(known => known.zone === zone)

/** Returns the current offset, such as "UTC+05:45". */
export function getZoneOffsetLabel(zone: string, fallback = ''): string {
  const offset = currentOffset(zone) ?? fallback
  return offset && `UTC${offset}`
}

/** Includes daylight saving time. Undefined if the phone doesn't know the zone. */
function currentOffset(zone: string): string | undefined {
  const now = Math.floor(Date.now() / MINUTE) * MINUTE
  const minutes = Math.round((clockIn(zone, now) - now) / MINUTE)
  if (!Number.isFinite(minutes)) return undefined
  const digits = (value: number) => String(Math.trunc(value)).padStart(2, '0')
  const size = Math.abs(minutes)
  return `${minutes < 0 ? '-' : '+'}${digits(size / 60)}:${digits(size % 60)}`
}

/** Returns city and offset, such as "Lisbon UTC+00:00". */
export function timezoneLabel(zone: string): string {
  if (!zone) return ''
  const known = findTimezone(zone)
  return `${known ? FitStr(known.city) : zone} ${getZoneOffsetLabel(zone, known?.offset)}`.trim()
}
